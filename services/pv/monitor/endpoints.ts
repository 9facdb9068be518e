import { groupBy } from 'es-toolkit';
import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { Label, listOf, rowsOf, Shown } from '~/core/api/replyParts';
import { restRows } from '~/core/api/restRows';
import { plain } from '~/core/api/takes';

const BaseMeasure = z.object({ classname: Label, measuretag: Label, measurename: Label, unit: Label });

/** The standard measures by the class of the device. */
export type BaseMeasures = Record<string, z.infer<typeof BaseMeasure>[] | undefined>;

export const getBaseMeasures = endpoint<undefined, BaseMeasures>({
  ...restRows.queryepowermeasuretag,
  take: plain(
    z.object({ pvclasss: listOf(Label), records: listOf(BaseMeasure) }).transform(({ pvclasss, records }) => ({
      ...Object.fromEntries(pvclasss.map(className => [className, []])),
      ...groupBy(records, ({ classname }) => classname),
    })),
  ),
});

const LinkedDevice = z.object({ id: Label, name: Label, classname: Label, buro: Shown, subburo: Shown, pdev: Label, status: Shown });
export type LinkedDevice = z.infer<typeof LinkedDevice>;

export const getLinkedDevices = endpoint({
  ...restRows.queryepowerdcu,
  background: true,
  take: plain(z.object({ message: Shown, epowerid: Label, records: rowsOf(LinkedDevice).nullish() })),
});
