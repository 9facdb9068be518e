import { notifyError } from '~/core/kit/errorNotice';
import { Loading, PureHud } from '~/core/kit/Hud';
import { previewDocumentOf } from '~/core/media/fetchToPreview';
import { useOneAtATime } from '~/core/state/useOneAtATime';

export type Download = (uuid?: string | null) => unknown;

/** Opens the document of a record. The second element covers the screen meanwhile. */
export function useDownload(path: string) {
  const [download, isRunning] = useOneAtATime((uuid?: string | null) =>
    previewDocumentOf(path, uuid).catch(error => notifyError(error, { otherwise: '导出失败' })),
  );
  const cover = (
    <PureHud visible={isRunning}>
      <Loading text="文件生成中，请稍候" />
    </PureHud>
  );
  return [download, cover] as const;
}
