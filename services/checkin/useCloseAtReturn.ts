import { useReturn } from '~/core/device/returns';
import { goBack } from '~/core/navigation/navigation';
import { useClose } from '~/core/navigation/useClose';

/** For a step of a check-in: it is about where its user was before a pause. What he has put there already keeps it open. */
export function useCloseAtReturn(isBegun: () => boolean = () => false) {
  useReturn(useClose(() => void (isBegun() || goBack())));
}
