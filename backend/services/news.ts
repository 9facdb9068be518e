/*
 * Gives out the news as lists for the app and as web pages with their pictures. itemOf writes the
 * addresses that the two routes at the end answer, and all of them are built on PAGES and
 * PICTURES, so a path changed in one place alone would break the links. The articles are only read
 * here.
 */
import { serveStatic } from '@hono/node-server/serve-static';
import type { Hono } from 'hono';
import { html } from 'hono/html';
import { join } from 'node:path';

import { rest } from '../rest';
import { articles, bodies, type Article } from '../world/articles';

const PAGES = '/web/news';
const PICTURES = `${PAGES}/pictures`;

/** Addresses are full ones, as the phone needs them. */
const itemOf = (here: string) => (article: Article) => ({
  contentId: article.id,
  stitle: article.title,
  ltitle: article.title,
  mobileUrl: new URL(`${PAGES}/${article.id}.html`, here).href,
  releaseDateStr: article.date,
  typeImgWhole: article.picture ? new URL(`${PICTURES}/${article.picture}`, here).href : null,
  comments: '0',
  views: `${article.views}`,
});

/** The content service: news, notices, policies and knowledge, and the search through their titles. */
export default (app: Hono) => {
  rest.post('rest-service/QVZ/cmsMs/queryNewsInfo', ({ c, args, paged }) => {
    // A `contentId` wins over the channel, and the reply is a list in either case.
    const found = articles.filter(({ id, channel }) => (args.contentId ? id === args.contentId : channel === args.channelId));
    return { status: 0, result: paged(found, 1).map(itemOf(c.req.url)) };
  });

  rest.post('rest-service/QVZ/epowerSale/QueryHomeSearchList', ({ text }) => {
    // Takes the first 20 hits in the order of the articles; there is no paging here.
    const found = articles.filter(({ title }) => title.includes(text('searchName'))).slice(0, 20);
    return { status: 0, message: '', result: found.map(({ id, channel, title }) => ({ type: channel, name: title, id })) };
  });

  const root = join(__dirname, '..', 'pictures');
  // The static server looks below `root` for the path it is given, so the prefix is cut off:
  // `/web/news/pictures/a.jpg` is read as `/a.jpg`.
  app.get(`${PICTURES}/*`, serveStatic({ root, rewriteRequestPath: path => path.slice(PICTURES.length) }));
  // `:page` covers a single path segment, ending included, so pictures never come here and article
  // 12 is asked for as `12.html`.
  app.get(`${PAGES}/:page`, c => {
    const article = articles.find(({ id }) => `${id}.html` === c.req.param('page'));
    return article ? c.html(pageOf(article)) : c.notFound();
  });
};

/**
 * The `html` tag escapes the plain strings put into it, while pieces that are themselves made with
 * `html` go in as markup. That is why the picture and each paragraph carry the tag again.
 */
const pageOf = ({ title, date, lead, picture, channel }: Article) =>
  html`<!doctype html>
    <html lang="zh-CN">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, initial-scale=1" />
      <title>${title}</title>
      <link rel="stylesheet" href="/web/app/qvz/agreement/style.css" />
      <h1>${title}</h1>
      <p class="dates">${date}</p>
      ${picture ? html`<img src="${PICTURES}/${picture}" alt="" style="width:100%; border-radius:8px" />` : ''}
      <p>${lead}</p>
      ${bodies[channel]!.map(text => html`<p>${text}</p>`)}
     `;
