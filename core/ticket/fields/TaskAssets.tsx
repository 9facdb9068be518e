import { useMemo } from 'react';
import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { ifNothingFound } from '~/core/api/ifNothingFound';
import { multipart } from '~/core/api/multipart';
import { acknowledged, list } from '~/core/api/takes';
import { useFormInstance } from '~/core/form/Form';
import { InputItem } from '~/core/form/InputItem';
import { useTheme } from '~/core/kit/ThemeProvider';
import { KeptAttachments, type AttachmentService, type Upload } from '~/core/media/KeptAttachments';
import { text } from '~/core/workflow/fieldSchemas';

import { nameOf } from '../model/names';
import type { KeptFiles } from '../model/rows';
import type { TicketKind } from '../model/TicketKind';

const Attachment = z.object({ uuid: z.string(), ywUuid: text, attachUrl: text, fileName: text });
type Attachment = z.infer<typeof Attachment>;

function serviceAt(path: string, status?: string): AttachmentService<string, Attachment> {
  const named = (method: string) => ({ name: `${path}/${method}`, via: 'olderMicro', path: `${path}/${method}` }) as const;
  return {
    list: endpoint({
      ...named('list'),
      method: 'get',
      send: (uuid: string) => ({ query: { uuid } }),
      take: list(Attachment),
      recover: ifNothingFound([]),
    }),
    upload: endpoint({
      ...named('upload'),
      send: ({ owner, file, fileName }: Upload<string>) => ({
        body: multipart({ uuid: owner, fileName, uploadFile: file, status: status || undefined }),
      }),
      writes: true,
      take: acknowledged(),
    }),
    remove: endpoint({
      ...named('delete'),
      send: ({ ywUuid, uuid }: Attachment) => ({ query: { uuid: ywUuid, attachmentUuid: uuid } }),
      writes: true,
      take: acknowledged(),
    }),
    keyOf: ({ uuid }) => uuid,
    sourceOf: ({ attachUrl, fileName }) => ({ uri: attachUrl ?? '', filename: fileName ?? undefined }),
  };
}

/** The row of the files that a service keeps for a ticket. */
export function TaskAssets({
  kind,
  path,
  status,
  pick,
  ticket,
  disabled,
}: KeptFiles & { kind: TicketKind; ticket: string; disabled: boolean }) {
  const form = useFormInstance();
  const service = useMemo(() => serviceAt(path, status), [path, status]);
  // Up to the screen's edge, where a tile that is cut tells that there are more.
  const { h_spacing_lg: rowPadding } = useTheme();
  return (
    <InputItem label="附件" contentContainerStyle={{ marginEnd: -rowPadding }}>
      <KeptAttachments
        service={service}
        owner={ticket || undefined}
        nameOfOwner={() => nameOf(kind, form.getState().values)}
        disabled={disabled}
        pick={pick}
        listFailure="获取附件失败"
      />
    </InputItem>
  );
}
