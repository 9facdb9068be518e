import { useFormInstance } from '~/core/form/Form';
import { useOneAtATime } from '~/core/state/useOneAtATime';

/** A picture wall that goes takes its uploads along. So whatever closes one waits for them; the flag tells that it does. */
export function useAfterUploads(close: () => void) {
  const form = useFormInstance();
  return useOneAtATime(() => form.whenWhole().then(close));
}
