/*
 * Gives each child organisation of the top one a supply region with substations and lines. Its
 * position among them picks the city and the quarters, so the order of those lists must match.
 * Parents are added before what stands in them, since each child needs its parent's id.
 */
import { addEquipment, type ClassName, type DeviceBlock } from '../equipment';
import { cities } from '../names';
import { childOrgs, TOP_ORG } from '../organisations';

/** The quarters that substations and lines are called after, three for each city. */
const quarters = ['湖东 娄葑 胜浦', '仙林 江宁 浦口', '梅村 锡山 蠡湖', '新北 武进 钟楼', '崇川 观音山 通州', '云龙 铜山 贾汪'];

/**
 * Returns the id, ready to be the parent of the next device.
 */
const adder = (orgNo: string) => (className: ClassName, name: string, parentId?: number) =>
  addEquipment({ className, name, orgNo, parentId }).id;

function equipBranch(orgNo: string, city: number): void {
  const add = adder(orgNo);
  const region = add('SBDGeographicalRegion', `${cities[city]}供电区`);
  const names = quarters[city]?.split(' ') ?? [];

  // Substations take the first two quarters and 110 kV lines the last two, so the middle one has
  // both.
  for (const quarter of names.slice(0, 2)) {
    const substation = add('Substation', `110kV${quarter}变电站`, region);
    for (const number of [1, 2]) {
      add('MainTransformer', `${number}号主变`, substation);
      // Transformer 2 gets switch 201, disconnector 2011 and busbar II.
      add('GridBreaker', `${number}号主变${number}01开关`, substation);
      add('Disconnector', `${number}号主变${number}011刀闸`, substation);
      add('Busbar', `10kV ${'I'.repeat(number)}段母线`, substation);
    }
  }
  for (const [at, quarter] of names.slice(1).entries()) {
    const line = add('SDLine', `110kV${quarter}7${city + 1}${at + 1}线`, region);
    for (let number = 1; number <= 6; number++) add('Tower', `${number}号杆塔`, line);
  }
  // The youngest branch has no distribution network of its own.
  if (city === cities.length - 1) return;
  for (const [at, quarter] of names.entries()) {
    const line = add('Line', `10kV${quarter}1${city + 1}${at + 1}线`, region);
    for (const pole of [3, 12]) add('PoleSwitch', `${pole}号杆分段开关`, line);
    for (const number of [1, 2]) add('PoleTransformer', `${quarter}${number}号配变`, line);
  }
}

/** The branches' own substations and lines. */
export default {
  firstId: 22_000_000,
  equip: () => childOrgs(TOP_ORG).forEach(({ orgNo }, city) => equipBranch(orgNo, city)),
} satisfies DeviceBlock;
