import { z } from 'zod';

import { Label, listIn, listOf, Shown } from '~/core/api/replyParts';
import { plain, status } from '~/core/api/takes';
import type { Bureau } from '~/core/energy/createUnitSlice';
import { facEnergyRow } from '~/core/energy/operationRows';

const Attachment = z.object({ id: Shown, name: Label, url: Label });
export type Attachment = z.infer<typeof Attachment>;

const ExceptionRecord = z.object({
  uuid: Label,
  sscq: Shown,
  sscqmc: Label,
  sbid: Shown,
  sbmc: Label,
  fxr: Label,
  fxsj: Label,
  ycxx: Label,
  fjs: listOf(Attachment),
});
export type ExceptionRecord = z.infer<typeof ExceptionRecord>;

export const getExceptions = facEnergyRow<Bureau & { start: number; limit: number }>('querysbycxx').giving(
  plain(listIn('sbycxxdata', ExceptionRecord)),
);

interface Report extends Pick<ExceptionRecord, 'uuid' | 'sbid' | 'sbmc' | 'fxr' | 'ycxx'> {
  isedit: boolean;
  facid: Shown;
  fjids: Shown[];
  fjnames: string[];
  fjurls: string[];
}

const done = status(1, z.unknown());

export const saveException = facEnergyRow<Report>('savesbycxx').writing(done);
export const deleteException = facEnergyRow<{ uuid: string }>('deletesbycxx').writing(done);
