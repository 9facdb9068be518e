import { confirm } from '~/core/device/confirm';
import { notifyError } from '~/core/kit/errorNotice';
import { previewDocumentOf } from '~/core/media/fetchToPreview';
import { useOneAtATime } from '~/core/state/useOneAtATime';

import { numberOf, pathsOf } from '../model/names';
import type { TicketKind, TicketRecord } from '../model/TicketKind';

/** Asks, and then opens a ticket as a PDF. The second element is true while that is fetched. */
export function useExport() {
  const [download, isExporting] = useOneAtATime((kind: TicketKind, { uuid }: TicketRecord) =>
    previewDocumentOf(pathsOf(kind).pdf, uuid).catch(error => notifyError(error, { otherwise: '导出失败' })),
  );
  async function exportTicket(kind: TicketKind, record: TicketRecord) {
    if (await confirm({ title: `确定导出${numberOf(record)}的电子票`, message: '', yes: '导出' })) await download(kind, record);
  }
  return [exportTicket, isExporting] as const;
}
