import { MICRO_API_BASE_URL } from '~/core/config/config';
import { SECURITY } from '~/core/session/endpoints';

/** Part of a picture's address, so that image caches take another picture for another address. */
const stamps = new Map<string, number>();
let lastStamp = 0;

export function userAvatarUrl(userId: string) {
  const sid = stamps.get(userId) ?? (lastStamp = Math.max(Date.now(), lastStamp + 1));
  stamps.set(userId, sid);
  return `${MICRO_API_BASE_URL}/${SECURITY}/user/avatar/download/${encodeURIComponent(userId)}?sid=${sid}`;
}

/** The next address of the user's picture is a new one. */
export const notifyUserAvatarChange = (userId: string) => void stamps.delete(userId);
