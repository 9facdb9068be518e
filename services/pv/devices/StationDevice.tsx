import { useMemo } from 'react';

import { CommonTabView } from '~/core/kit/CommonTabView';
import { useNavigationParam } from '~/core/navigation/navigation';

import { CombinerBox } from './CombinerBox';
import { InverterTab } from './InverterTab';
import { MicroWeatherStation } from './MicroWeatherStation';

export function StationDevice() {
  const id = useNavigationParam('id');
  const routes = useMemo(() => {
    const page = { id, picture: require('../img/hlx.png'), backgroundColor: '#FFFFFF' };
    return [
      { key: 'inverterTab', title: '逆变器', component: <InverterTab id={id} /> },
      { key: 'combinerBox', title: '汇流箱', component: <CombinerBox {...page} /> },
      { key: 'microWeatherStation', title: '微气象站', component: <MicroWeatherStation {...page} /> },
    ];
  }, [id]);
  return <CommonTabView routes={routes} />;
}
