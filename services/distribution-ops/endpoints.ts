import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { Label, listOf, Shown } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { plain } from '~/core/api/takes';

const Transformer = z.object({ id: Label, name: Label, edrl: Shown, xh: Shown, sccj: Shown, fzl: Shown });
export type Transformer = z.infer<typeof Transformer>;

// prettier-ignore
const Figures = z.object({
  usernum: Shown, pdfnum: Shown, yxrl: Shown, byqnum: Shown,
  totalele2: Shown, curmonthele2: Shown, lastmonthele2: Shown,
  curfh: Shown, lastmonthmaxfh: Shown, curmonthmaxfh: Shown, curfhl: Shown,
  alarm1num: Shown, alarm2num: Shown, alarm3num: Shown,
  xswclnum: Shown, xsyclnum: Shown, quexwclnum: Shown, quexyclnum: Shown, qiaxwclnum: Shown, qiaxyclnum: Shown,
});
export type Figures = z.infer<typeof Figures>;

const HomeRecord = z
  .record(z.string(), z.unknown())
  .refine(record => Object.keys(record).length > 0)
  .pipe(Figures.extend({ byqinfos: listOf(Transformer).catch([]) }));

export const getHomeRecord = endpoint({
  ...restRow<{ invokemethod: 'getPdHomeData'; org: string }>('/newenergy/energyexfunction'),
  take: plain(z.object({ pdhomedata: HomeRecord }).transform(reply => reply.pdhomedata)),
});
