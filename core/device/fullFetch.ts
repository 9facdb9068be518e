/** `fetch`, where a request sets or a reply shows headers that a browser keeps from pages, such as cookies. */
export const fullFetch = (url: string, init: RequestInit): Promise<Pick<Response, 'status' | 'statusText' | 'headers' | 'text'>> =>
  fetch(url, init);
