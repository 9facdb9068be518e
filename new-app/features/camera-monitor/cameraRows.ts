import type { CameraRecord, CameraScene } from './endpoints';

/** A text is the heading of an organisation. */
export type CameraRow = CameraRecord | string;

/** Organisations stand in the order of their first cameras. */
export function rowsOfAll(cameras: readonly CameraRecord[], withHeadings: boolean): CameraRow[] {
  const groups = new Map<string, CameraRecord[]>();
  for (const camera of cameras) groups.set(camera.subburo, [...(groups.get(camera.subburo) ?? []), camera]);
  return [...groups.values()].flatMap(own => (withHeadings ? [own[0]?.subburoName || '未知分组', ...own] : own));
}

export const rowsOfScene = ({ cameraList, orgNo, name }: CameraScene): CameraRow[] =>
  cameraList.map(camera => ({ ...camera, subburo: orgNo, subburoName: name }));
