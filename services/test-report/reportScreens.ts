import { createTestReportDetail } from './createTestReportDetail';
import { arrester, breaker, insulatingOil, powerTransformer, protectionDevice } from './reportTypes';

export const TransformerTestReport = createTestReportDetail(powerTransformer);
export const DielectricOilTestReport = createTestReportDetail(insulatingOil);
export const VacuoBreakerTestReport = createTestReportDetail(breaker);
export const ArresterTestReport = createTestReportDetail(arrester);
export const RelayProtection = createTestReportDetail(protectionDevice);
