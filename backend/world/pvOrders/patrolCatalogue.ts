/**
 * Builds the checklist of a PV patrol as a tree of groups and their items, and a flat list of the
 * item codes.
 */
const groups: Record<string, string[]> = {
  光伏组件: ['表面无积灰、鸟粪和遮挡', '玻璃无破损，背板无灼痕', '接线盒和连接器完好'],
  支架与基础: ['螺栓、压块无松动', '支架无锈蚀、变形'],
  汇流箱: ['箱体密封良好，无积水', '熔丝和防雷模块正常'],
  逆变器: ['运行无异响，无告警', '风扇和风道畅通', '端子无过热变色'],
  并网与计量: ['并网柜指示正确', '电表封印完好，读数正常'],
  安全设施: ['接地连接可靠', '消防器材齐全有效', '通道畅通，标识清晰'],
};

/** What every patrol of a PV station goes through. */
export const patrolCatalogue = Object.entries(groups).map(([name, items], group) => ({
  code: `${group + 1}`,
  name,
  children: items.map((item, at) => ({ code: `${group + 1}.${at + 1}`, name: item })),
}));

/**
 * The codes come from position, so the second item of the fourth group is 4.2, and an item
 * inserted before it would shift it.
 */
export const patrolItemCodes = patrolCatalogue.flatMap(({ children }) => children.map(({ code }) => code));
