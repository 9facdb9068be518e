import { z } from 'zod';

import { addresses, figure, text } from '~/core/workflow/fieldSchemas';

/** In the order of the steps. */
export const RepairTaskStatus = { GZSL: 'gzsl', GZQX: 'gzqx', GZGD: 'gzgd', END: 'end' } as const;

// prettier-ignore
const common = {
  uuid: text, taskNo: text, factoryId: text, factoryName: text, address: text, contactname: text, telephone: text,
  // Where it comes from: the source, the alarm if any, and what was seen.
  businesssource: text, businesssourceName: text, relaEventId: text, faultphenomenon: text,
};

// prettier-ignore
const order = {
  ...common, status: text, statusName: text, latitude: figure, longitude: figure,
  // The acceptance: urgency, team, the person in charge, who accepted it and when.
  urgencylevel: text, urgencylevelName: text, repairdeptNo: text, repairdeptName: text, fzrId: text, fzrName: text, fzrPhone: text,
  slrId: text, slrName: text, slTime: text,
  // The repair: arrived, fault cleared, power restored; what was done, its pictures, and where the person in charge was.
  arriveTime: text, debugTime: text, recoverpowerTime: text, repairrecord: text, gzqxAttachUrl: addresses,
  fzrLatitude: figure, fzrLongitude: figure,
  // Who archived it, and when.
  gdrId: text, gdrName: text, gdTime: text,
  // A customer's report: its photos, who dealt with it, whether it has been rated, and how.
  attachUrl: addresses, repairmanName: text, sfpj: text, starLevel: figure, evaluateResult: text,
};

export type RepairTaskRecord = z.infer<z.ZodObject<typeof order>>;

/** A repair order, whoever raised it. Fields that the app doesn't know are kept. */
export const RepairTaskRecord: z.ZodType<RepairTaskRecord> = z.looseObject(order);

// The handling: its result, when, by whom, and a description.
const fault = {
  ...common,
  clResult: text,
  clResultName: text,
  clTime: text,
  clrId: text,
  clrName: text,
  clrPhone: text,
  conditionState: text,
};

export type DebugRecord = z.infer<z.ZodObject<typeof fault>>;

/** How a fault alarm was dealt with. */
export const DebugRecord: z.ZodType<DebugRecord> = z.looseObject(fault);
