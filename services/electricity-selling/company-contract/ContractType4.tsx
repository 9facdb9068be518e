import { FormRows, type Row } from '~/core/fields/FormRows';

import { Block } from '../parts/Block';
import { PlanTable } from './PlanTable';

// Wide enough for "统一社会信用代码".
const labelStyle = { width: 126 };

const typed = (label: string, name: string, more?: Partial<Row & { control?: 'text' }>): Row => ({ label, name, labelStyle, ...more });
const day = (label: string, name: string): Row => ({ label, name, labelStyle, control: 'date', type: 'date' });

const quantity = { extra: '万千瓦时' };
const share = { extra: '%', rules: { type: 'rationalNumber' } } as const;

const cards = {
  客户信息: [
    typed('合同编号', 'contractNo'),
    typed('客户名称', 'companyName'),
    typed('地址', 'address'),
    typed('工商注册地', 'gszcd'),
    typed('统一社会信用代码', 'tyshxydm'),
    typed('住所', 'abode'),
    typed('法人代表', 'legalName'),
    typed('地区', 'area'),
  ],
  甲方联系资料: [
    typed('联系人', 'contactName'),
    typed('电子邮箱', 'email'),
    typed('办公电话', 'officePhone'),
    typed('手机', 'phone', { rules: { type: 'phone' } }),
    typed('传真', 'fax'),
    typed('邮编', 'postCode'),
    typed('通讯地址', 'mailingAddress'),
    typed('开户行', 'depositBank'),
    typed('银行账号', 'bankAccount'),
  ],
  '交易电量、电价': [
    day('合同有效期', 'content1Obj.contractStartDate'),
    day('至', 'content1Obj.contractEndDate'),
    typed('预估总用电量', 'content1Obj.contractEpower', quantity),
    typed('尖峰', 'content1Obj.contractEpowerJf', quantity),
    typed('高峰', 'content1Obj.contractEpowerGf', quantity),
    typed('低谷', 'content1Obj.contractEpowerDg', quantity),
    typed('市场交易价格\n处理方式', 'content1Obj.processModel'),
    typed('交易价格', 'content1Obj.transactionValue', { extra: '分/千瓦时' }),
    typed('甲方占比', 'content1Obj.ratioJf', share),
    typed('乙方占比', 'content1Obj.ratioYf', share),
    typed('现货额外降低', 'content1Obj.xhewjd', { extra: '厘/千瓦时' }),
    typed('双方另有约定', 'content1Obj.otherAppoint', { multiline: true }),
  ],
};

/** The content of a 浙江售电合同. */
export const ContractType4 = () => (
  <>
    {Object.entries(cards).map(([title, rows]) => (
      <Block key={title} title={title}>
        <FormRows rows={rows} />
      </Block>
    ))}
    <Block title="交易电量分月计划预排表">
      <PlanTable />
    </Block>
  </>
);
