/*
 * Declares the electricity sales group and its services. The group lists the sections, and the
 * services go through servicesOf together with the group's key, so that the items need not repeat
 * which group they belong to. The registry takes both exports into its list of modules, and each
 * service then appears under the section whose key it names.
 */
import { servicesOf, type GroupModule } from '../serviceModule';

/**
 * Items refer to these section keys by the full string, group prefix included:
 * ElectricitySellingAuth, for instance, takes in CompanyAuth and UserAuth. A misspelt section in
 * an item would leave that service outside the declared sections, and the registry test would then
 * report a difference between the placed services and the registered ones.
 */
export const ElectricitySellingModule: GroupModule = {
  type: 'group',
  key: 'ElectricitySelling',
  name: '售电管理',
  description: '客户备案、负荷预测',
  sections: [
    { key: 'ElectricitySellingRecordManagement', name: '备案管理' },
    { key: 'ElectricitySellingElecAccount', name: '电量结算' },
    { key: 'ElectricitySellingContractManagement', name: '合同管理' },
    { key: 'ElectricitySellingQuote', name: '报价管理' },
    { key: 'ElectricitySellingAuth', name: '认证管理' },
  ],
  route: 'ESPreview',
  permission: '/app/sdgl.htm',
  displayIconSource: require('../../electricity-selling/img/ic_electricity_selling.png'),
};

/**
 * The first argument has to equal the key of the group above. Items are not sorted by section:
 * DeclareElec belongs to the settlement section, ComRecord to the filing section, and
 * AccountReport to settlement again. Each item has a permission of its own, so a user may be
 * offered some services of a section and not the others. Keys and routes are separate names, as
 * with ComQuote, which opens ComQuoteList. The three contract services share one image,
 * ic_com_contract.png.
 */
export const ElectricitySellingServiceModuleList = servicesOf('ElectricitySelling', [
  {
    key: 'DeclareElec', name: '申报电量', section: 'ElectricitySellingElecAccount', route: 'DeclareElec',
    permission: '/epowerSaleForm/sbdl.htm',
    displayIconSource: require('../../electricity-selling/img/ic_declare_elec.png'),
  },
  {
    key: 'ComRecord', name: '企业备案', section: 'ElectricitySellingRecordManagement', route: 'ComRecordPreview',
    permission: '/qybg/qybggl.htm',
    displayIconSource: require('../../electricity-selling/img/ic_com_record.png'),
  },
  {
    key: 'AccountReport', name: '结算报告', section: 'ElectricitySellingElecAccount', route: 'AccountReport',
    permission: '/epowerSaleForm/jsbg.htm',
    displayIconSource: require('../../electricity-selling/img/ic_account_report.png'),
  },
  {
    key: 'AccountStatementList', name: '结算汇总', section: 'ElectricitySellingElecAccount', route: 'AccountStatementList',
    permission: '/epowerSaleForm/tdjsbg.htm',
    displayIconSource: require('../../electricity-selling/img/ic_account_statement.png'),
  },
  {
    key: 'ComRecordConfirm', name: '备案确认', section: 'ElectricitySellingRecordManagement',
    route: 'ComRecordUserConfirmList', permission: '/epowerSaleForm/bakhqr.htm',
    displayIconSource: require('../../electricity-selling/img/ic_com_record_confirm.png'),
  },
  {
    key: 'ComQuote', name: '报价管理', section: 'ElectricitySellingQuote', route: 'ComQuoteList',
    permission: '/epowerSaleForm/bjgl.htm',
    displayIconSource: require('../../electricity-selling/img/ic_com_quote.png'),
  },
  {
    key: 'ComRecordTransfer', name: '备案转移', section: 'ElectricitySellingRecordManagement', route: 'ComRecordTransferList',
    permission: '/epowerSaleForm/bagxzy.htm',
    displayIconSource: require('../../electricity-selling/img/ic_com_record_transfer.png'),
  },
  {
    key: 'ComRecordDelay', name: '备案延期', section: 'ElectricitySellingRecordManagement', route: 'ComRecordDelayList',
    permission: '/epowerSaleForm/bayqsh.htm',
    displayIconSource: require('../../electricity-selling/img/ic_com_record_delay.png'),
  },
  {
    key: 'ComContractTemplateList', name: '合同样本', section: 'ElectricitySellingContractManagement',
    route: 'ComContractTemplateList', permission: '/epowerSaleForm/htyb.htm',
    displayIconSource: require('../../electricity-selling/img/ic_com_contract.png'),
  },
  {
    key: 'ComContractManagement', name: '合同管理', section: 'ElectricitySellingContractManagement',
    route: 'ComContractManagement', permission: '/epowerSaleForm/sdhtgl.htm',
    displayIconSource: require('../../electricity-selling/img/ic_com_contract.png'),
  },
  {
    key: 'ComContractModify', name: '合同修改审核', section: 'ElectricitySellingContractManagement',
    route: 'ComContractModifyList', permission: '/epowerSaleForm/htxgsh.htm',
    displayIconSource: require('../../electricity-selling/img/ic_com_contract.png'),
  },
  {
    key: 'ComSubscriptionList', name: '关注列表', section: 'ElectricitySellingRecordManagement',
    route: 'ComRecordSubscriptionList', permission: '/epowerSaleForm/sdszlb.htm',
    displayIconSource: require('../../electricity-selling/img/ic_com_subscription.png'),
  },
  {
    key: 'CompanyAuth', name: '企业认证', section: 'ElectricitySellingAuth', route: 'CompanyAuth',
    permission: '/app/shgl/qyrz.htm',
    displayIconSource: require('../../electricity-selling/img/ic_com_auth.png'),
  },
  {
    key: 'UserAuth', name: '实名认证', section: 'ElectricitySellingAuth', route: 'UserAuth', permission: '/app/shgl/smrz.htm',
    displayIconSource: require('../../electricity-selling/img/ic_user_auth.png'),
  },
]);
