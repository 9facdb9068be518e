import { hasRoute } from '~/core/navigation/hasRoute';
import { ModuleList } from './registry';
import { Entrypoints } from '~/new-app/main/entrypoints';
test('x', () => {
  const p = (m: any) => m.href ? (m.href.pathname ?? m.href) : [m.route].flat()[0];
  console.log([...ModuleList, ...Entrypoints].filter(m => p(m) && !hasRoute(p(m))).map(m => m.key));
});
