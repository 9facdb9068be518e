/** @jest-environment node */
import { inflateSync } from 'node:zlib';

import { demoTable, resetDemoData } from './demoTable';
import { addEquipment, changeEquipment, childrenOf, equipment, equipmentOf, removeEquipment, wayTo } from './equipment';
import { pdfReply, writePdf } from './pdf';

// Added and removed devices show for every reader, so each test must start from fresh demo data.
beforeEach(resetDemoData);

test('a table that could not be filled is not kept', () => {
  const fill = jest.fn((rows: number[]) => void rows.push(2));
  fill.mockImplementationOnce(() => {
    throw new Error('Not now');
  });
  const table = demoTable(() => [1], fill);
  expect(table).toThrow('Not now');
  // The first fill threw, so the first call here makes and fills new rows. A result of [1] would
  // mean that the unfilled ones had been kept.
  expect([table(), table()]).toEqual([
    [1, 2],
    [1, 2],
  ]);
});

test('devices are added, changed and removed for every reader, until the demo data comes back', () => {
  const all = () => JSON.stringify([...equipment().values()]);
  const before = all();
  const room = equipmentOf('110001', 'SwitchRoom')[0]!;
  const bay = { name: '备用柜', className: 'Bay', orgNo: room.orgNo, parentId: room.id } as const;

  const { id } = addEquipment(bay);
  changeEquipment(id, { name: '联络柜' });
  expect(id).toBe(30_000_000);
  for (const found of [childrenOf(room.id), equipmentOf('110001', 'Bay'), wayTo(id)]) expect(found.at(-1)?.name).toBe('联络柜');
  expect(() => addEquipment({ ...bay, id })).toThrow('already');

  // The bay under the room goes with it, and adding the bay again is then refused because its
  // parentId names no device.
  removeEquipment(room.id);
  expect(childrenOf(room.parentId)).not.toContain(room);
  expect(equipment().has(id)).toBe(false);
  expect(() => addEquipment(bay)).toThrow('no device');

  resetDemoData();
  expect(all()).toBe(before);
});

describe('a PDF', () => {
  /** The characters for which it holds a shape, by its fonts' own lists. */
  function charactersOf(file: Buffer) {
    // In latin1 each byte is one character, so compressed bytes survive the search and turn back
    // into the same buffer. The s flag lets the dot cross newline bytes.
    const streams = [...file.toString('latin1').matchAll(/\nstream\n(.*?)\nendstream/gs)];
    const lists = streams.map(([, data]) => inflateSync(Buffer.from(data!, 'latin1')).toString()).join('');
    // The entry 0000 that opens a list is skipped; each four hex digits after it are one
    // character, as 8BD5 gives 试.
    const codes = [...lists.matchAll(/\[<0000> (.*?)]/g)].flatMap(([, list]) => list!.match(/\w{4}/g) ?? []);
    return codes.map(code => String.fromCharCode(parseInt(code, 16)));
  }
  const pagesOf = (file: Buffer) => Number(/\/Count (\d+)/.exec(file.toString('latin1'))?.[1]);

  test('has a shape for Chinese and for the signs of the trade', async () => {
    const reply = pdfReply({ title: '试验报告', blocks: [{ fields: [['绝缘', '≥5MΩ 35℃ √ Ⅱ']] }] }, '报告(1)');
    expect(reply.headers.get('Content-Disposition')).toBe("inline; filename*=UTF-8''%E6%8A%A5%E5%91%8A%281%29.pdf");
    // The numeral Ⅱ is looked for as the letter I, and the ohm as U+2126; further characters may
    // be present.
    expect(charactersOf(Buffer.from(await reply.arrayBuffer()))).toEqual(expect.arrayContaining([...'试验报告绝缘≥5M\u2126℃√I']));
  });

  test.each([
    ['many rows', Array.from({ length: 70 }, (_, at) => [at])],
    ['one cell that is longer than a page', [['接地'.repeat(3000)]]],
    ['a word that is longer than a page', [['0'.repeat(10_000)]]],
  ])('goes on over pages with %s', (_, rows) => {
    // The 10,000 zeros offer no space to break at, so the word itself has to be split between
    // pages.
    expect(pagesOf(writePdf({ title: '操作票', blocks: [{ columns: ['内容'], rows }] }))).toBe(3);
  });
});
