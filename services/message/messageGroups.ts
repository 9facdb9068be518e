/** The kinds of messages that are shown together, as the service takes them. */
export const MessageTypeGroup = {
  TASKS: 'patral,repair,flaw,quick,aqsc_flaw,aqscpatrol,ptmpatrol,ptm_flaw,pdm_tsdgzp',
  DEMAND: 'aqsc_czp,aqsc_gzp,ptm_bddzczp,ptm_aqcsczp,ptm_bdyzgzp,ptm_bdezgzp',
  REPORT: 'pdm_daily_report,pdm_month_report',
  OTHER: 'aqsc_tb',
};
const { TASKS, DEMAND, REPORT, OTHER } = MessageTypeGroup;

export interface MessageFilter {
  label: string;
  moduleTypes: string;
  /** The theme's brand colour unless given. */
  color?: string;
}

export const everything: MessageFilter = { label: '全部', moduleTypes: [TASKS, REPORT, DEMAND, OTHER].join() };

export const messageFilters: readonly MessageFilter[] = [
  everything,
  { label: '工单', moduleTypes: TASKS, color: '#4997F5' },
  { label: '两票', moduleTypes: DEMAND, color: '#E57373' },
  { label: '报告', moduleTypes: REPORT, color: '#E5B217' },
  { label: '其他', moduleTypes: OTHER, color: '#48F5A9' },
];
