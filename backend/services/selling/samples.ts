/*
 * Lists the blank contracts and draws the PDF of one when its address is opened. Both work from
 * `samples`: the list builds an address from `file`, and the route finds the sample by that same
 * name.
 */
import type { Hono } from 'hono';

import { pdfReply, type PdfContent } from '../../world/pdf';
import { DEVIATION_PRICE, FREE_DEVIATION } from '../../world/selling/prices';
import { serveSelling } from './serveSelling';

const FOLDER = '/web/selling/samples';

const samples = [
  {
    file: 'spread.pdf',
    name: '购售电合同（固定价差）',
    pricing: '甲方各时段的电价为目录电价减去约定价差____元/千瓦时，合同期内价差不变。',
  },
  { file: 'share.pdf', name: '购售电合同（价差分成）', pricing: '每月集中竞价与标杆电价之差，由甲方分得____%，其余归乙方。' },
  { file: 'floor.pdf', name: '购售电合同（保底加分成）', pricing: '乙方保证甲方的价差不低于____元/千瓦时，超出部分由甲方分得____%。' },
];

/**
 * The empty values leave room to fill in by hand. `FREE_DEVIATION` is a fraction, so 0.05 would
 * print as 5%.
 */
const documentOf = ({ name, pricing }: (typeof samples)[number]): PdfContent => ({
  title: name,
  subtitle: '样本',
  blocks: [
    { fields: ['甲方（用电方）', '乙方（售电方）', '用电地址', '合同期限'].map(label => [label, '']) },
    { heading: '一、交易电量' },
    { text: '甲方在合同期内的全部用电量由乙方代理购买。甲方于每月月底前申报次月电量，结算电量以电网企业的抄见电量为准。' },
    { heading: '二、交易价格' },
    { text: pricing },
    { heading: '三、偏差考核' },
    { text: `抄见电量与申报电量之差在±${FREE_DEVIATION * 100}%以内的免予考核，超出部分按${DEVIATION_PRICE}元/千瓦时由甲方承担。` },
    { fields: ['甲方（盖章）', '乙方（盖章）'].map(label => [label, '']) },
  ],
});

/** Blank contracts, which anybody may read. */
export default (app: Hono) => {
  serveSelling({
    // Built on the request's own URL, so the address has the host that the caller used.
    QueryContractSampleList: ({ c }) => samples.map(({ file, name }) => ({ name, url: new URL(`${FOLDER}/${file}`, c.req.url).href })),
  });

  app.get(`${FOLDER}/:file`, c => {
    // Looks only in `samples`, so any other name gives a 404.
    const sample = samples.find(({ file }) => file === c.req.param('file'));
    return sample ? pdfReply(documentOf(sample)) : c.notFound();
  });
};
