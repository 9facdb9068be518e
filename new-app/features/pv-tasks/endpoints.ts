import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { AsText, Label } from '~/core/api/replyParts';
import { entity, list } from '~/core/api/takes';
import { text } from '~/core/workflow/fieldSchemas';

export const OrderType = { PVCLEAN: 'PVCLEAN', INSPECT: 'INSPECT', DEFECT: 'DEFECT', REPAIR: 'REPAIR' } as const;
export type OrderType = keyof typeof OrderType;

/** Which patrol items need a photo. */
export const ImageVerifyType = { ALL: 'ALL', ABNORMAL: 'ABNORMAL' } as const;

const PVStation = z.object({ id: AsText, name: Label, address: text, subburo: text, contactname: text, contactphone: text });
export type PVStation = z.infer<typeof PVStation>;

export const getPVStationList = endpoint<undefined, PVStation[]>({
  name: ['PV', 'factory-list'],
  via: 'micro',
  path: 'tqfcommon-microservice-business/epower/getSimpleEpowerSystems',
  take: list(PVStation),
});

const PERMISSION = 'ism-microservice-business/permission';

/** Who may accept orders of a type. */
export const getAvailablePVReviewers = endpoint({
  name: ['PV', 'available-reviewers'],
  via: 'micro',
  path: `${PERMISSION}/reviewer/available`,
  send: (orderType: OrderType) => ({ query: { orderType } }),
  take: list(z.object({ userNo: AsText, userName: Label, orgNo: text, orgName: text })),
});

export const getPVImageVerifyConfig = endpoint<undefined, string>({
  name: ['PV', 'image-verify-config'],
  via: 'micro',
  path: `${PERMISSION}/imageVerify/config`,
  take: entity(z.object({ uuid: z.string(), org: z.string(), verifyType: z.string() }).transform(({ verifyType }) => verifyType)),
});

export const getDictCodes = endpoint({
  name: 'dict-code',
  via: 'micro',
  path: 'spm-common-microservice-business/code/list',
  send: (codeType: string) => ({ query: { codeType } }),
  take: list(z.object({ value: AsText, name: Label, content1: text, content2: text })),
});
