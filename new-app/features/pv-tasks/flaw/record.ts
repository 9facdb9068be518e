import { z } from 'zod';

import { fields } from '~/core/api/replyParts';
import { entriesOf, text } from '~/core/workflow/fieldSchemas';

/** In the order of the steps. */
export const PVFlawTaskStatus = { plan: 'QXTB', handle: 'QXXQ', verify: 'QXYS', finish: 'END' } as const;
export const AvailablePVFlawTaskStatus = [PVFlawTaskStatus.handle, PVFlawTaskStatus.verify];

export const PVFlawTaskVerifyResult = { resolve: '20', reject: '10' } as const;

// prettier-ignore
export const PVFlawTaskAttachment = z.looseObject({
  uuid: z.string(), attachUrl: z.string(), fileId: z.string(), ywType: text, ywUuid: text, fileName: text, humbnailUrl: text,
});
/** One that lost its address costs nobody the order, and travels back with it. */
const HeldAttachment = PVFlawTaskAttachment.extend(fields(text, 'uuid', 'attachUrl', 'fileId'));
export type PVFlawTaskAttachment = z.infer<typeof HeldAttachment>;

/** A list's row has some of its fields. Those that the app doesn't read travel back as they came. */
// prettier-ignore
const Fields = z.object({
  uuid: z.string(), flawNo: text, status: text, statusName: text, factoryId: text, factoryName: text, assetId: text, assetName: text,
  flawLevel: text, qxxxms: text, fxrname: text, fxDate: text, clqxDate: text, tbDeptName: text, tbrName: text, tbDate: text,
  arrangeXqrId: text, arrangeXqrName: text, postYsrId: text, postYsrName: text, postYsrPhone: text,
  xqqxAssetId: text, xqqxAssetName: text, xqqxReason: text, xqTime: text, xqjg: text, xqrId: text, xqrName: text, clqksm: text,
  ysjr: text, ysrId: text, ysrName: text, ysTime: text, ysqk: text,
  attachmentList: entriesOf(HeldAttachment),
});
export const PVFlawTask = Fields.loose();
export type PVFlawTask = z.infer<typeof Fields>;
export type PVFlawTaskValues = Partial<PVFlawTask>;
