import type { FormInstance } from '~/core/form/FormInstance';
import { valueAt } from '~/core/form/valueAt';
import { toPath } from '~/core/form/values';

import { tellOfFailedUpload } from './useWallUploads';
import { createWallUploads, type WallUploads } from './wallUploads';

const byForm = new WeakMap<FormInstance, Map<string, WallUploads>>();

/** The uploads into a list of addresses. They belong to the form: whichever wall shows the field finds them, and none need be there. */
export function uploadsOfField(form: FormInstance, name: string) {
  const byPath = byForm.get(form) ?? new Map<string, WallUploads>();
  const path = toPath(name);
  const uploads =
    byPath.get(path) ??
    createWallUploads({
      onStored(images) {
        const stored = valueAt<readonly string[] | null>(form, path);
        form.change(path, [...(stored ?? []), ...images.map(({ remoteUri }) => remoteUri)]);
      },
      onUpload: form.hold,
      onError: tellOfFailedUpload,
    });
  byForm.set(form, byPath.set(path, uploads));
  return uploads;
}
