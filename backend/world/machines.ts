import { minBy, sum } from 'es-toolkit';

import { childrenOf, type Equipment } from './equipment';

/** The machines on a feeder, by what the feeder is called, with their weights in its load. */
// prettier-ignore
const machinesOn: Record<string, Record<string, number>> = {
  空压机房: { 空压机: 7, 冷干机: 2 },
  中央空调: { 冷水机组: 6, 冷冻水泵: 2, 冷却塔: 1 },
  一号车间: { 备料线: 4, 主生产线: 5, 送风机: 1 },
  二号车间: { 精加工线: 5, 包装线: 3, 除尘风机: 2 },
  办公楼照明: { 照明箱: 3, 插座箱: 2 },
  污水处理站: { 曝气风机: 3, 提升泵: 2 },
  充电桩: { 快充桩: 3, 慢充桩: 1 },
  食堂: { 电蒸箱: 4, 厨房冷库: 3, 排烟风机: 2 },
  冷却水泵: { 循环水泵: 4, 补水泵: 1 },
  仓储物流: { 堆垛机: 3, 输送机: 2 },
  三号车间: { 灌装线: 3, 码垛机: 1 },
  喷涂线: { 喷涂机: 2, 烘干炉: 3 },
  实验室: { 恒温箱: 1 },
  宿舍楼: { 热水机组: 1 },
  消防泵房: { 稳压泵: 1 },
  电梯: { 客梯: 5, 货梯: 3, 自动扶梯: 2 },
  主楼动力: { 新风机组: 3, 电开水器: 2 },
  裙楼空调: { 多联机: 4, 风机盘管: 1 },
  数据机房: { 机柜电源: 3, 精密空调: 2 },
  生活水泵: { 供水泵: 3, 热水泵: 1 },
  地下车库: { 车库风机: 3, 排水泵: 1 },
};

/** The powers in kW that stand on nameplates. */
const RATINGS = [1.5, 2.2, 3, 4, 5.5, 7.5, 11, 15, 18.5, 22, 30, 37, 45, 55, 75, 90, 110, 132, 160, 200, 250, 315];

const nearestRating = (power: number) => minBy(RATINGS, rating => Math.abs(rating - power));

/** A customer's feeders, each with what it feeds: "1P4 中央空调" feeds "中央空调". */
export const feedersOf = (orgNo: string) =>
  childrenOf(undefined)
    .filter(station => station.className === 'FactoryStation' && station.orgNo === orgNo)
    .flatMap(station => childrenOf(station.id).flatMap(room => childrenOf(room.id)))
    .filter(({ className, load }) => className === 'Bay' && load)
    .map(bay => ({ bay, feeds: (bay.firstName ?? bay.name).replace(/^\S+ /, '') }));

export type Feeder = ReturnType<typeof feedersOf>[number];

/** The machines that share the load of some feeders. Those of one name are numbered. */
export function machinesOf(feeders: Feeder[]): Pick<Equipment, 'name' | 'capacity' | 'draws'>[] {
  const counts = new Map<string, number>();
  return feeders.flatMap(({ bay, feeds }) => {
    const weights = machinesOn[feeds] ?? { [`${feeds}配电箱`]: 1 };
    return Object.entries(weights).map(([name, weight]) => {
      const share = weight / sum(Object.values(weights));
      counts.set(name, (counts.get(name) ?? 0) + 1);
      return {
        name: `${counts.get(name)}号${name}`,
        capacity: nearestRating((bay.capacity ?? 0) * share),
        draws: [{ source: bay.id, share }],
      };
    });
  });
}
