import type { FileReply, FileRequestInit } from './viewedFiles';

export const fetchFile = (url: string, init: FileRequestInit): Promise<FileReply> => fetch(url, init);

export async function storeFile({ body }: FileReply, name: string, mime?: string) {
  return URL.createObjectURL(new File([await new Response(body).blob()], name, { type: mime }));
}

/** The browser saves the file under its name, and offers to open it. */
export async function viewFile(uri: string, name: string) {
  const link = document.createElement('a');
  link.href = uri;
  link.download = name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(uri), 60_000);
}
