const localSchemes = ['file', 'content', 'blob', 'data'];

/** Whether an address names a file on this device, which is still to be uploaded. A path without a scheme does. */
export function isLocalFile(address: string) {
  const scheme = /^([a-z][a-z\d+.-]*):/i.exec(address)?.[1];
  return scheme ? localSchemes.includes(scheme.toLowerCase()) : address !== '';
}
