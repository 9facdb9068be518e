/** A record as a multipart form, in its order. Absent values are left out; an empty text is sent. */
export function multipart(fields: Record<string, string | Blob | undefined>) {
  const form = new FormData();
  for (const [name, value] of Object.entries(fields)) if (value !== undefined) form.append(name, value);
  return form;
}
