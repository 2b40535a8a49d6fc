/** Saves what an address holds as a file. */
export function saveAs(url: string, name: string) {
  const link = document.createElement('a');
  link.href = url;
  link.download = name;
  document.body.append(link);
  link.click();
  link.remove();
}

/** Saves bytes as a file. */
export function saveFile(file: Blob, name: string) {
  const url = URL.createObjectURL(file);
  saveAs(url, name);
  // Some browsers begin to read only after the click.
  setTimeout(() => URL.revokeObjectURL(url), 1500);
}
