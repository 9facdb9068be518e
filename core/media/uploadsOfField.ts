import type { FormInstance } from '~/core/form/FormInstance';
import { valueAt } from '~/core/form/valueAt';
import { toPath } from '~/core/form/values';

import { withUploaded, type ImageWallProps } from './ImageWall';
import { tellOfFailedUpload } from './useWallUploads';
import { createWallUploads, type WallUploads } from './wallUploads';

const byForm = new WeakMap<FormInstance, Map<string, WallUploads>>();

/** The uploads into a list. They belong to the form: whichever wall shows the field finds them, and none need be there. */
export function uploadsOfField<Item>(form: FormInstance, name: string, onItemAdd: ImageWallProps<Item>['onItemAdd']) {
  const byPath = byForm.get(form) ?? new Map<string, WallUploads>();
  const path = toPath(name);
  const uploads =
    byPath.get(path) ??
    createWallUploads({
      onStored(images, position) {
        const next = withUploaded(valueAt<readonly Item[] | null>(form, path), images, position, onItemAdd);
        if (next) form.change(path, next);
      },
      onUpload: form.hold,
      onError: tellOfFailedUpload,
    });
  byForm.set(form, byPath.set(path, uploads));
  return uploads;
}
