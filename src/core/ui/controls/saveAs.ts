import { fileAt } from '../../fileUrl';

/** Saves the file that an address shows, as it came. */
export function saveAs(url: string, name: string) {
  const file = fileAt(url);
  if (file) saveFile(file, name);
}

/** Saves bytes as a file. */
export function saveFile(file: Blob, name: string) {
  // biome-ignore lint/plugin: a link that saves opens nothing
  const url = URL.createObjectURL(file);
  const link = document.createElement('a');
  link.href = url;
  link.download = name;
  document.body.append(link);
  link.click();
  link.remove();
  // Some browsers begin to read only after the click.
  setTimeout(() => URL.revokeObjectURL(url), 1500);
}
