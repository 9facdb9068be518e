const key = 'device-id';

/** A browser has no id of its own, so it keeps one that it made up. */
export async function getDeviceId() {
  const kept = localStorage.getItem(key);
  if (kept) return kept;
  // `crypto.randomUUID` is missing on pages served over plain HTTP.
  const made = Array.from(crypto.getRandomValues(new Uint8Array(8)), byte => byte.toString(16).padStart(2, '0')).join('');
  localStorage.setItem(key, made);
  return made;
}
