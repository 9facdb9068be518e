/*
 * Renders a wiring diagram as a page of nested lists, without any script. `diagramPage` finds the
 * device at the head, and `branch` draws it and calls itself for all that it feeds. State and
 * readings are fetched anew at each rendering, and the page reloads itself every 30 seconds to
 * stay current. Lines and bus bars are drawn by the style sheet alone, from the nesting and the
 * classes that `branch` sets.
 */
import { html } from 'hono/html';

import { formatTime } from '../../world/clock';
import type { Diagram } from '../../world/diagrams';
import { equipment, fedFrom, type Equipment } from '../../world/equipment';
import { isClosed, isLive } from '../../world/plant/breakers';
import { latestOf } from '../../world/readings';

/**
 * The reading's second entry is its value: 12.34 becomes `12.3 A`. A device without a reading
 * shows `--`.
 */
const figure = (device: Equipment, tag: string, unit: string) => `${latestOf(device, tag)?.[1].toFixed(1) ?? '--'} ${unit}`;

/** A device on its line from the bus bar, and below it the bus bar of all that it feeds. */
function branch(device: Equipment): ReturnType<typeof html> {
  const isTransformer = device.className === 'PowerTransformer';
  // Filling and colour are separate: this decides whether the symbol is filled, `isLive` its
  // colour. A closed breaker without voltage is thus filled, but green.
  const closed = isClosed(device);
  // A device with a load ends its branch. The recursion stops only where nothing more is fed, so
  // the equipment must not feed itself in a circle.
  const fed = device.load ? [] : fedFrom(device.id);
  // The class sets `--line` for the device. A list inside it copies that colour to `--bus`, so a
  // bus bar has the colour of the device that feeds it, while each branch line has its own. Rows
  // are 44 px high, and the last one draws only 23 px of the bar, which therefore ends at its
  // branch line.
  return html`<li class="${isLive(device) ? 'live' : 'dead'}">
    <p>
      <i class="${isTransformer ? 'transformer' : closed ? 'closed' : 'open'}"></i>
      <b>${device.name}</b>
      ${isTransformer ? '' : html`<em>${closed ? '合' : '分'}</em>`}
      <span>${figure(device, 'GEN_Ia', 'A')}<br />${figure(device, 'GEN_Pt', 'kW')}</span>
    </p>
    ${
      fed.length
        ? html`<ul>
            ${fed.map(branch)}
          </ul>`
        : ''
    }
  </li>`;
}

// As in a control room: red is live and closed, green is open. The app's way back is white, and lies over the heading.
const style = html`<style>
  body {
    margin: 0;
    padding: env(safe-area-inset-top) 0 24px;
    background: #0b1a2b;
    color: #dce6f0;
    font:
      14px/1.3 system-ui,
      sans-serif;
  }
  header {
    position: sticky;
    top: 0;
    z-index: 1;
    padding: 20px 52px 10px;
    background: #0b1a2b;
    text-align: center;
  }
  h1 {
    margin: 0 0 6px;
    font-size: 16px;
  }
  small {
    color: #8497ab;
  }
  ul {
    margin: 0 0 0 26px;
    padding: 0;
    list-style: none;
  }
  body > ul {
    margin: 0 16px 0 4px;
  }
  .live {
    --line: #f0524f;
  }
  .dead {
    --line: #3db86a;
  }
  ul {
    --bus: var(--line);
  }
  li {
    background: linear-gradient(var(--bus) 0 0) 0 0 / 3px 100% no-repeat;
  }
  li:last-child {
    background-size: 3px 23px;
  }
  p {
    position: relative;
    display: flex;
    align-items: center;
    gap: 8px;
    height: 44px;
    margin: 0;
    padding-left: 18px;
  }
  p::before {
    content: '';
    position: absolute;
    left: 0;
    width: 18px;
    border-top: 2px solid var(--line);
  }
  p:has(+ ul)::after {
    content: '';
    position: absolute;
    left: 26px;
    top: 28px;
    bottom: 0;
    border-left: 3px solid var(--line);
  }
  i {
    position: relative;
    flex: none;
    box-sizing: border-box;
    width: 20px;
    height: 12px;
    border: 2px solid var(--line);
  }
  .closed {
    background: var(--line);
  }
  .transformer,
  .transformer::after {
    width: 14px;
    height: 14px;
    margin-right: 6px;
    border-radius: 50%;
  }
  .transformer::after {
    content: '';
    position: absolute;
    top: -2px;
    left: 5px;
    box-sizing: inherit;
    border: inherit;
  }
  b {
    font-weight: 400;
  }
  em {
    color: var(--line);
    font-size: 12px;
    font-style: normal;
  }
  span {
    margin-left: auto;
    color: #f6e16a;
    font-size: 12px;
    font-variant-numeric: tabular-nums;
    text-align: right;
    white-space: nowrap;
  }
</style>`;

export function diagramPage(diagram: Diagram | undefined) {
  // Undefined both for an unknown diagram and for one whose device isn't in the equipment; the
  // page then has its heading and an empty list.
  const head = diagram && equipment().get(diagram.id);
  const title = diagram?.name ?? '没有这张接线图';
  return html`<!doctype html>
    <html lang="zh-CN">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, initial-scale=1, viewport-fit=cover" />
      <meta http-equiv="refresh" content="30" />
      <title>${title}</title>
      ${style}
      <header>
        <h1>${title}</h1>
        <small>${formatTime(Date.now())}</small>
      </header>
      <ul>
        ${head && branch(head)}
      </ul>
    </html>`;
}
