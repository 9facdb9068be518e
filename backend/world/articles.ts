/*
 * Builds the content service's articles once, when the module loads: fixed texts for four
 * channels, with generated older news after the written ones. Ids, dates and view counts are added
 * in one pass over each channel's texts. All random draws come from one shared generator, so their
 * order decides every figure, and an additional draw changes whatever is drawn after it. Dates
 * count back from the day of loading and stay put while the process runs.
 */
import { wallClock } from './clock';
import { brands, cities, places, trades } from './names';
import { seeded } from './seeded';

/** The codes of the content service's channels. */
export const Channel = { news: '5', notices: '6', policies: '2', knowledge: '8' } as const;

export interface Article {
  /**
   * The channel's code and the four-digit place in its list, so the first news item is "50001".
   */
  id: string;
  channel: string;
  title: string;
  lead: string;
  date: string;
  views: number;
  /** A file of `backend/pictures`. */
  picture?: string;
}

/**
 * A text before it has an id, date and views; articles without a picture simply leave out the
 * third entry.
 */
type Text = readonly [title: string, lead: string, picture?: string];

/**
 * Order matters in this and the next three lists: the first text gets the newest date and the
 * lowest id. A text put in between shifts the ids below it, and the draws for the channels that
 * follow.
 */
const news: Text[] = [
  [
    '重点客户保供电专项行动全面启动',
    '近期用电负荷持续攀升，公司组织十二支运维班组对重点客户配电房逐一开展红外测温和负荷核查。',
    'tower.jpg',
  ],
  [
    '高新产业园 6 兆瓦屋顶光伏项目并网发电',
    '项目利用园区七栋厂房屋顶建设，预计年均发电量 640 万千瓦时，可满足园区约四分之一的用电需求。',
    'panels.jpg',
  ],
  [
    '智能巡视终端在 35 个配电房投入使用',
    '终端自动采集温度、湿度、局放和视频数据，运维人员在手机上即可完成大部分日常巡视。',
    'switchgear.jpg',
  ],
  ['运维一班用时 26 分钟恢复医院供电', '接到报警后，值班人员远程锁定故障支路，抢修人员携备件同步出发，保障了手术室用电不间断。'],
  ['公司举办变压器检修技能比武', '来自六个分公司的二十四名选手参加理论、实操和应急处置三个环节的比赛。', 'transformer.jpg'],
  ['首批客户完成绿色电力交易', '首批十一家制造业客户通过公司代理成交绿色电力 3200 万千瓦时，并取得相应的绿色电力证书。'],
  ['一键报修平均响应时间缩短至八分钟', '通过就近派单和备件前置，客户从提交报修到收到联系电话的平均时间较去年缩短六成。'],
  [
    '老旧小区电表改造惠及八千户居民',
    '新装智能电表支持手机查询日用电量和线上缴费，改造期间采用分批停电，单户停电不超过三十分钟。',
    'meter.jpg',
  ],
  ['储能电站参与电网调峰首月收益超预期', '电站每日两充两放，在晚高峰时段为园区削减最大负荷约 1.8 兆瓦。'],
  ['光伏组件清洗机器人上岗', '机器人在夜间自动作业，清洗后电站当月发电量提升约百分之四。', 'panels.jpg'],
];

const notices: Text[] = [
  [
    '关于 10kV 城东线计划停电检修的公告',
    '因线路检修需要，10kV 城东线将于本周六 00:00 至 06:00 停电，请沿线客户提前做好准备。',
    'tower.jpg',
  ],
  ['关于开展季度用电安全检查的通知', '检查范围包括配电房通风、消防设施、电缆沟积水和应急电源，请各单位指定专人配合。'],
  ['节假日客户服务安排', '假期期间抢修与报修服务不中断，营业网点按轮休表开放，详情可在应用内查询。'],
  ['系统升级公告：周日凌晨暂停线上缴费', '为提升服务稳定性，缴费系统将于周日 01:00 至 03:00 升级，期间查询功能不受影响。'],
  ['关于谨防冒充供电服务人员诈骗的提醒', '我公司工作人员上门服务均佩戴工作证，不会以任何理由索要短信验证码。'],
  ['应急物资清点工作通知', '请各班组于本月底前完成水泵、沙袋和应急照明的清点，并在系统中更新库存。'],
  ['关于调整部分营业网点营业时间的公告', '自下月起，三个营业网点的周末营业时间调整为 09:00 至 16:00。'],
  ['年度设备预防性试验计划已发布', '请运维班组核对试验周期，涉及停电的项目需提前十个工作日提交申请。', 'transformer.jpg'],
];

const policies: Text[] = [
  ['工商业分时电价时段调整解读', '午间光伏大发时段执行谷段电价，晚高峰时段适当延长，建议具备条件的客户将可调负荷移至午间。', 'meter.jpg'],
  ['分布式光伏接入电网技术要求', '新建项目应具备可观、可测、可调、可控能力，逆变器需支持远程功率调节。', 'panels.jpg'],
  ['电力需求侧管理实施细则要点', '年用电量五百万千瓦时以上的客户应建立负荷台账，并参与需求响应能力核定。'],
  ['绿色电力证书核发与交易规则', '绿证由国家统一核发，一个证书对应一千千瓦时可再生能源电量。'],
  ['重点用能单位节能管理要求', '重点用能单位应设立能源管理岗位，每年报送能源利用状况报告。'],
  ['电力安全工作规程修订说明', '本次修订明确了高处作业、有限空间作业的监护要求，并细化了工作票的许可流程。', 'tower.jpg'],
  ['新型储能并网运行管理办法解读', '储能项目应配置电池管理系统和消防联动装置，并定期开展充放电容量测试。'],
  ['力率调整电费办法问答', '月平均功率因数低于考核标准时将加收电费，可通过投入无功补偿装置改善。'],
  ['电力市场注册流程一图读懂', '客户通过交易平台提交营业执照和用电信息，审核通过后即可参与中长期交易。'],
];

const knowledge: Text[] = [
  ['变压器油温过高的常见原因与处理', '先核对负荷和环境温度，再检查冷却装置是否正常，最后排查内部故障。', 'transformer.jpg'],
  ['如何读懂三相智能电能表', '按下翻页键可依次查看总电量、各时段电量、电压、电流和功率因数。', 'meter.jpg'],
  ['高压开关柜倒闸操作五步法', '接令、填票、模拟、操作、复核，缺一不可；每一步都应由监护人唱票确认。', 'switchgear.jpg'],
  ['光伏组件隐裂的识别方法', '目视检查蜗牛纹，必要时使用红外热像仪或电致发光检测确认。', 'crack.jpg'],
  ['触电急救的黄金四分钟', '先断电再施救，确认无呼吸后立即开始胸外按压，并拨打急救电话。'],
  ['电缆头制作的十个细节', '剥切尺寸、半导电层打磨和应力管定位决定了电缆头的寿命。'],
  ['红外测温报告怎么看', '关注同类部件间的温差，而不仅是绝对温度；相间温差超过十度应安排复测。'],
  ['接地电阻测量注意事项', '测量前断开接地引下线，连续雨天后不宜测量。'],
];

/**
 * The fixed seed repeats the same draws at each start; only the dates move along with the
 * calendar.
 */
const chance = seeded(20260115);

/** Older news, so that there is more than one page of them. */
function older(): Text {
  const city = chance.pick(cities);
  const customer = `${chance.pick(brands)}${chance.pick(trades)}`;
  // All five candidates are written out, with their draws, before one is picked. Each call
  // therefore asks for the same series of draws, whichever text wins.
  return chance.pick<Text>([
    [
      `${city}分公司完成重点客户配电设施特巡`,
      `本次特巡覆盖 ${chance.between(18, 90)} 座配电房，发现并处理缺陷 ${chance.between(3, 26)} 处。`,
      'switchgear.jpg',
    ],
    [`${customer}屋顶光伏项目并网`, `项目装机容量 ${chance.between(8, 59)}00 千瓦，由${city}分公司负责建设和运维。`, 'panels.jpg'],
    [`${city}${chance.pick(places)}完成双电源改造`, '改造后任一路电源失电时，另一路可在 0.2 秒内自动投入。'],
    [`${customer}通过能效诊断年省电费 ${chance.between(12, 88)} 万元`, '诊断团队从空压机、照明和变压器经济运行三方面提出了改进方案。'],
    [`${city}分公司走访重点客户送服务上门`, `客户经理与技术人员一起走访了 ${chance.between(6, 30)} 家企业，现场解答电价和用电安全问题。`],
  ]);
}

/**
 * `days` bounds the gap between neighbours: with 12, the eight notices reach back 96 days at most.
 * The texts must come newest first.
 */
function articlesOf(channel: string, texts: readonly Text[], days: number): Article[] {
  let date = wallClock();
  return texts.map(([title, lead, picture], at) => {
    // The date is carried from one text to the next, so it never rises down the list. A gap of 0
    // gives two neighbours the same day.
    date = date.subtract(chance.between(0, days), 'day');
    return {
      id: `${channel}${String(at + 1).padStart(4, '0')}`,
      channel,
      title,
      lead,
      picture,
      date: date.format('YYYY-MM-DD'),
      views: chance.between(0, 40) * chance.between(1, 60),
    };
  });
}

/** The newest first within each channel. */
export const articles: readonly Article[] = [
  ...articlesOf(Channel.news, [...news, ...Array.from({ length: 58 }, older)], 5),
  ...articlesOf(Channel.notices, notices, 12),
  ...articlesOf(Channel.policies, policies, 30),
  ...articlesOf(Channel.knowledge, knowledge, 40),
];

/** What an article says after its first paragraph. */
export const bodies: Readonly<Record<string, readonly string[]>> = {
  [Channel.news]: [
    '现场负责人介绍，各项工作严格执行两票三制，作业前开展风险辨识，作业中落实专人监护，确保人身、电网和设备安全。',
    '下一步，公司将继续以客户需求为导向，用数字化手段提升运维效率，为企业安全、经济、绿色用电提供保障。',
  ],
  [Channel.notices]: [
    '请相关单位和客户合理安排生产和生活，如有疑问可通过应用内“一键报修”或拨打服务热线联系我们。',
    '因此带来的不便，敬请谅解。感谢您对我们工作的理解与支持。',
  ],
  [Channel.policies]: [
    '相关要求自发布之日起执行。已有项目应在过渡期内完成整改，逾期未完成的将按规定处理。',
    '公司客户经理可提供一对一的政策解读和测算服务，帮助客户选择合适的用电方案。',
  ],
  [Channel.knowledge]: [
    '操作前请确认已办理工作票，并穿戴合格的安全防护用品。任何疑问都应先停止作业，再向工作负责人确认。',
    '本文内容供日常学习参考，具体作业以现行规程和现场作业指导书为准。',
  ],
};
