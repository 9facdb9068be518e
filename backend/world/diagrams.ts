import { equipment, equipmentUnder, wayTo, type Equipment } from './equipment';

/** A wiring diagram: its head, and all that is fed from there. It has the id of its head. */
export interface Diagram {
  id: number;
  name: string;
  orgNo: string;
}

/** A station has a diagram of the whole, one for each transformer and one for its PV station. */
function titleOf({ className, root, name, fedBy }: Equipment) {
  if (className === 'Bay' && root) return '主接线图';
  if (className === 'PowerTransformer' && fedBy) return `${name}低压系统图`;
  return className === 'EpowerSystem' ? '光伏并网图' : undefined;
}

function diagramFrom(head: Equipment | undefined): Diagram | undefined {
  const title = head && titleOf(head);
  const [station] = title ? wayTo(head.id) : [];
  return head && station?.className === 'FactoryStation' ? { id: head.id, name: `${station.name} ${title}`, orgNo: head.orgNo } : undefined;
}

export const diagramOf = (id: number) => diagramFrom(equipment().get(id));

/** Those of an organisation and of all under it. */
export const diagramsOf = (orgNo: string) => equipmentUnder(orgNo).flatMap(head => diagramFrom(head) ?? []);
