export interface Building {
  id: number;
  name: string;
  /** The local standard that its reference values come from. */
  standard: string;
}

/** A sub-type, with its reasonable and its advanced use in kWh a year and square metre. */
export interface SpecialBuilding {
  parentId: number;
  name: string;
  normalValue: number;
  advanceValue: number;
}

/** A complex has no sub-types: it is the mean of its buildings. */
export const COMPLEX_ID = 10;

export const buildingList: readonly [Building, ...Building[]] = [
  { id: 40, name: '宾馆酒店', standard: '《星级饭店建筑合理用能指南》 DB31/T551-2011' },
  { id: 20, name: '办公建筑', standard: '《综合建筑合理用能指南》 DB31/T795-2014' },
  { id: 60, name: '医院建筑', standard: '《市级医疗机构建筑合理用能指南》 DB31/T553-2012' },
  { id: 30, name: '商场建筑', standard: '《大型商业建筑合理用能指南》 DB31/T552-2011' },
  { id: 70, name: '文化建筑', standard: '《大型公共文化设施建筑合理用能指南》 DB31/T554-2015' },
  { id: 50, name: '学校建筑', standard: '《高等学校建筑合理用能指南》 DB31/T783-2014' },
  { id: 80, name: '体育建筑', standard: '《大中型体育场馆建筑合理用能指南》 DB31/T989-2016' },
  { id: COMPLEX_ID, name: '综合体', standard: '《综合建筑合理用能指南》 DB31/T795-2014' },
];

const specialBuildingList: readonly SpecialBuilding[] = [
  { parentId: 40, name: '一星至三星级', normalValue: 213, advanceValue: 123 },
  { parentId: 40, name: '四星级', normalValue: 257, advanceValue: 144 },
  { parentId: 40, name: '五星级', normalValue: 167, advanceValue: 165 },
  { parentId: 20, name: '商务办公集中式空调系统', normalValue: 157, advanceValue: 110 },
  { parentId: 20, name: '商务办公半集中式空调系统', normalValue: 120, advanceValue: 83 },
  { parentId: 20, name: '商务办公分散式空调系统', normalValue: 120, advanceValue: 83 },
  { parentId: 20, name: '机关办公集中式空调系统', normalValue: 157, advanceValue: 110 },
  { parentId: 20, name: '机关办公半集中式空调系统', normalValue: 120, advanceValue: 83 },
  { parentId: 20, name: '机关办公分散式空调系统', normalValue: 120, advanceValue: 83 },
  { parentId: 60, name: '综合医院', normalValue: 120, advanceValue: 83 },
  { parentId: 60, name: '专科医院', normalValue: 243, advanceValue: 183 },
  { parentId: 30, name: '百货店及购物中心', normalValue: 270, advanceValue: 195 },
  { parentId: 30, name: '超市及仓储店', normalValue: 300, advanceValue: 225 },
  { parentId: 30, name: '家电专业店', normalValue: 305, advanceValue: 105 },
  { parentId: 70, name: '图书馆', normalValue: 120, advanceValue: 87 },
  { parentId: 70, name: '社区文化活动中心', normalValue: 60, advanceValue: 36 },
  { parentId: 70, name: '博物馆', normalValue: 140, advanceValue: 90 },
  { parentId: 50, name: '985高校', normalValue: 100, advanceValue: 76 },
  { parentId: 50, name: '211高校', normalValue: 92, advanceValue: 70 },
  { parentId: 50, name: '其他高校', normalValue: 83, advanceValue: 70 },
  { parentId: 80, name: '体育场', normalValue: 23, advanceValue: 17 },
  { parentId: 80, name: '体育馆', normalValue: 63, advanceValue: 40 },
  { parentId: 80, name: '游泳馆', normalValue: 177, advanceValue: 110 },
  { parentId: 80, name: '有训练功能的体育馆', normalValue: 140, advanceValue: 97 },
  { parentId: 80, name: '有训练功能的游泳馆', normalValue: 387, advanceValue: 270 },
];

export const specialBuildingsOf = ({ id }: Building) => specialBuildingList.filter(({ parentId }) => parentId === id);
