import { View } from 'react-native';

import { formatFigure } from '~/core/figure/formatFigure';
import { TableList } from '~/core/kit/TableList';
import { useTheme } from '~/core/kit/ThemeProvider';

import { ONE_DECIMAL, TEN_THOUSAND } from '../figures/units';
import { createElecDetailList, type Column } from './createElecDetailList';
import { listBills, listDeclared, listDeviations, listSettled, listSignedCompanies, type MonthlyRow } from './endpoints';

type Field = keyof MonthlyRow;

const asSent = (title: string, dataIndex: Field): Column => ({ title, dataIndex });

const tenThousands = (title: string, field: Field): Column => ({
  title,
  dataExtractor: row => formatFigure(row[field], { ...ONE_DECIMAL, divisor: TEN_THOUSAND }),
});

/** The field holds a percentage already. */
const ratio = (title: string, field: Field): Column => ({
  title,
  dataExtractor: row => formatFigure(row[field], { maxDecimals: 2, unit: '%', reads: 'blankAsZero', missing: '' }),
});

const company = asSent('企业名称', 'orgName');

export const DeclareElecList = createElecDetailList({
  request: listDeclared,
  columns: [company, tenThousands('申报电量（万kWh）', 'declarationEpower')],
});

export const DeviationElecList = createElecDetailList({
  request: listDeviations,
  columns: [
    { ...company, flex: 2 },
    tenThousands('申报电量\n（万kWh）', 'declarationEpower'),
    tenThousands('用电量\n（万kWh）', 'useEpower'),
    tenThousands('偏差电量\n（万kWh）', 'pcdl'),
    ratio('偏差率', 'pcl'),
  ],
});

export const DiscountsList = createElecDetailList({
  request: listBills,
  columns: [{ ...company, flex: 1.4 }, asSent('优惠电费（元）', 'yhzyhdf')],
});

export const FinalElecList = createElecDetailList({
  request: listSettled,
  columns: [company, tenThousands('结算电量（万kWh）', 'useEpower')],
});

export const SignedCompanyList = createElecDetailList({
  request: listSignedCompanies,
  columns: [
    { ...company, flex: 2 },
    asSent('区域', 'cityEleOrgName'),
    tenThousands('电量\n（万kWh）', 'useEpower'),
    asSent('价格\n（元/kWh）', 'price'),
    asSent('联系人', 'fzrName'),
  ],
});

const contractColumns = [{ title: '序号', width: 50 }, company, { title: '合同电量（万kWh）' }];

/** No service gives its rows. */
export function ContractElecList() {
  const theme = useTheme();
  return (
    <View style={{ flex: 1, paddingTop: theme.v_spacing_sm, backgroundColor: theme.fill_base }}>
      <TableList columns={contractColumns} bounces={false} />
    </View>
  );
}
