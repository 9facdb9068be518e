import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { namedCall } from '~/core/api/legacyCall';
import { StrictText } from '~/core/api/replyParts';
import { plain } from '~/core/api/takes';
import { APP_NAME } from '~/core/config/config';

/** The package files of this app that the provider has put up. */
export const getAppFiles = endpoint({
  name: 'app-files',
  via: 'legacy',
  // Whoever signs in meanwhile waits for the same reply.
  outlivesLogin: true,
  send: () => namedCall('Inner_QueryAppFiles', { AppCode: APP_NAME }),
  take: plain(
    z.array(
      z.object({
        FileId: z.number(),
        FileMd5: StrictText,
        FileName: z.string(),
        FileSize: StrictText,
        FileVersion: z.number(),
      }),
    ),
  ),
});

/** The reply code when there is no package file. */
export const NO_FILES = '2001';
