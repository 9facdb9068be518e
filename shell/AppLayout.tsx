import { Generations } from './Generations';

export function AppLayout() {
  return <Generations screenOptions={{ headerShown: false }} />;
}
