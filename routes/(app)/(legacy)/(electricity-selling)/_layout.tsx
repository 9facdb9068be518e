/*
 * Gathers the electricity selling pages in one stack and gives them their header titles.
 */
import { stackLayout } from '~/core/navigation/layouts';

/**
 * A page opened straight by its link still has ESPreview beneath it to go back to.
 */
export const unstable_settings = { initialRouteName: 'ESPreview' };

/**
 * Keys are route names, not component names: ComRecordSubscriptionList, for one, renders
 * ComRecordList. ComContractModify and ComContractModifyList share a title.
 */
const ElectricitySellingLayout = stackLayout({
  ESPreview: '售电',
  CompanyAuth: '企业认证',
  UserAuth: '实名认证',
  AccountReport: '售电结算报告',
  AccountStatementList: '结算汇总',
  DeclareElec: '申报电量',
  DeclareElecList: '申报电量清单',
  DeviationElecList: '偏差电量清单',
  ContractElecList: '合同电量清单',
  DiscountsList: '优惠电费清单',
  FinalElecList: '结算电量清单',
  SignedCompanyList: '签约企业清单',
  ElecDashboard: '数据看板',
  ComRecordSubscriptionList: '关注列表',
  ComRecordDetail: '客户',
  ComRecordTransferList: '备案关系变更申请',
  ComRecordTransfer: '备案关系转移',
  ComRecordDelayList: '备案延期申请',
  ComRecordDelay: '备案延期',
  ComRecordUserConfirmList: '备案确认',
  ComRecordNoticeList: '消息',
  ComContractSign: '签约',
  ComContractModifyApply: '申请修改合同',
  ComContractModify: '合同修改审核',
  ComContractModifyList: '合同修改审核',
  ComContractManagement: '合同管理',
  ComContractTemplateList: '合同样本',
  ComQuote: '报价',
  SDCustomerService: '客户服务',
});

export default ElectricitySellingLayout;
