import { refuse } from '../answer';
import { micro, simple } from '../micro';
import { demoTable } from '../world/demoTable';
import { findUserById } from '../world/organisations';

const AVATAR = 'security-microservice-business/security/user/avatar';

/** Pictures uploaded since the start, by user id. */
const pictures = demoTable(() => new Map<string, File>());

const colours = ['#027BDE', '#0FA8A0', '#6B7BDB', '#E08A3C', '#4E9F5B', '#C4607A'];

export default () => {
  micro.post(`${AVATAR}/upload`, ({ args, text, user }) => {
    const { userAvatarFile: file } = args;
    if (text('userId') !== user.userId) return refuse('只能修改本人的头像');
    // Pictures that may hold scripts would run on this server's pages.
    if (!(file instanceof File) || !/^image\/(png|jpe?g|webp|gif)$/.test(file.type)) return refuse('请上传图片');
    pictures().set(user.userId, file);
    return simple('头像已更新');
  });

  // Picture views send no sign-in along.
  micro.get(
    `${AVATAR}/download/:userId`,
    ({ c, text }) => {
      const user = findUserById(text('userId')) ?? refuse('没有该用户', 40400, 404);
      const picture = pictures().get(user.userId);
      if (picture) return new Response(picture, { headers: { 'Content-Type': picture.type } });
      return c.body(initialOf(user.userName), 200, { 'Content-Type': 'image/svg+xml' });
    },
    { open: true },
  );
};

/** Until somebody uploads a picture: the last character of the name on a coloured ground. */
function initialOf(name: string): string {
  const colour = colours[(name.codePointAt(0) ?? 0) % colours.length];
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96"><rect width="96" height="96" fill="${colour}"/>
<text x="48" y="64" font-size="44" text-anchor="middle" fill="#fff" font-family="sans-serif">${name.slice(-1)}</text></svg>`;
}
