import { HeaderAction } from '~/core/kit/HeaderAction';
import { useNavigation } from '~/core/navigation/navigation';

/** For the header of a list: opens the screen `detail` without a record. */
export function AddButton({ detail, title = '新增' }: { detail: string; title?: string }) {
  const { navigate } = useNavigation();
  return <HeaderAction title={title} onPress={() => navigate(detail)} />;
}
