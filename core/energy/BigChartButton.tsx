import { Button } from '~/core/kit/Button';
import { useNavigation } from '~/core/navigation/navigation';

import { balanceOption, type BalanceLook, type BalanceResult } from './balanceOption';

/** Opens the balance over the whole screen; it does nothing without a unit or a balance. */
export function BigChartButton({ title, balance, look }: { title?: string; balance: BalanceResult; look: BalanceLook }) {
  const { navigate } = useNavigation();
  const scanBig = () => {
    if (title !== undefined && balance) navigate('BalanceBigChart', { title, option: balanceOption(balance, look) });
  };
  return <Button size="small" title="查看大图" onPress={scanBig} />;
}
