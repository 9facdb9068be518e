import { getServiceModule } from './registry';
import { ServiceItem, type ServiceItemProps } from './ServiceItem';
import type { AnyModule } from './serviceModule';
import { useCallModule } from './useCallModule';

type OneServiceProps = Partial<Omit<ServiceItemProps, 'onPress'>> &
  ({ service: AnyModule; serviceKey?: never } | { serviceKey: string; service?: never });

/** A module's tile, which opens the module. */
export function OneService({ service, serviceKey, ...props }: OneServiceProps) {
  const callModule = useCallModule();
  const module = service ?? getServiceModule(serviceKey);
  const Item = module.renderServiceItem ?? ServiceItem;
  return (
    <Item
      {...props}
      name={props.name ?? module.displayName ?? module.name}
      iconSource={props.iconSource ?? module.displayIconSource}
      onPress={() => callModule(module)}
    />
  );
}
