import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { AsText, OptionalFigure } from '~/core/api/replyParts';
import { entity, list } from '~/core/api/takes';
import { entriesOf } from '~/core/workflow/fieldSchemas';

export const CHARGE_CENTER = 'electric-charge-center-microservice-business';

const ChargeBay = z.object({ id: AsText, bayName: AsText });
export type ChargeBay = z.infer<typeof ChargeBay>;

export const PlainPoint = z.object({ id: AsText, meteringPoint: AsText });

const bayList = entriesOf(ChargeBay);
export const ConsumptionPoint = PlainPoint.extend({ diffConsumptionTypeNum: OptionalFigure, bayList });
export const AdjustmentPoint = PlainPoint.extend({ diffPfStandardTypeNum: OptionalFigure, bayList });

/** A metering point (计量点), with those further fields that its analysis reads. */
export type ChargeMeteringPoint = z.infer<typeof PlainPoint> & Partial<z.infer<typeof ConsumptionPoint> & z.infer<typeof AdjustmentPoint>>;

/** An account with the grid (户号). Users know it by its `customerId`, the services by its `id`. */
export interface ChargeCustomer {
  id: string;
  customerId: string;
  assetList?: ChargeMeteringPoint[] | null;
}

/** An organisation's accounts, as one analysis asks for them and reads their points. */
export const customerListRow = (keyRoot: string, path: string, Point: z.ZodType<ChargeMeteringPoint>) =>
  endpoint<string, ChargeCustomer[]>({
    name: [keyRoot, 'customer-list'],
    via: 'micro',
    method: 'get',
    path: `${CHARGE_CENTER}/${path}`,
    send: orgNo => ({ query: { orgNo, paymentMode: '02' } }),
    take: list(z.object({ id: AsText, customerId: AsText, assetList: entriesOf(Point) })),
  });

/** A selection and month, as the services of the basic and the adjustment fee take them. */
export type BillParams = Record<'subburo' | 'houseId' | 'meteId' | 'startDate' | 'endDate', string> & { bayId?: string };

/** One of these services: a POST without a body. */
export const billRow = <Reply>(name: readonly string[], path: string, schema: z.ZodType<Reply>) =>
  endpoint({
    name,
    via: 'micro',
    path: `${CHARGE_CENTER}/yhyd/${path}/get`,
    send: (query: BillParams) => ({ query }),
    take: entity(schema),
  });
