const FILE_NAMES = /\.(zip|rar|7z|html?|css|liquid)$/i;
const VIDEO_NAMES = /\.(mp4|mov|webm|mkv|avi|m4v)$/i;

/** How a message shows a file: by its kind, unless its name says that it is something else. */
export function attachmentView(kind: string, name = ''): 'image' | 'video' | 'audio' | 'file' {
  if (kind === 'archive' || kind === 'web' || FILE_NAMES.test(name)) return 'file';
  if (kind === 'image' || kind === 'audio') return kind;
  return kind === 'video' || VIDEO_NAMES.test(name) ? 'video' : 'file';
}

export function formatFileSize(bytes: number | undefined): string | undefined {
  if (bytes === undefined) return undefined;
  if (bytes < 1024) return `${bytes} B`;
  const isSmall = bytes < 1024 * 1024;
  return isSmall ? `${(bytes / 1024).toFixed(1)} KB` : `${(bytes / 1024 / 1024).toFixed(1)} MB`;
}
