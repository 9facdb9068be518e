import { late } from '~/core/state/late';
import { Waiting } from '~/shell/Waiting';

// A browser loads all layouts at once, and this one would bring the form engine along.
export const ResetPasswordLayout = late(async () => ({ default: (await import('./ResetForm')).ResetForm }), <Waiting />);
