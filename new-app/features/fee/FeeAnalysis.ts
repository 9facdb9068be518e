import type { ComponentType } from 'react';

import type { Endpoint } from '~/core/api/endpoint';

import type { ChargeBay, ChargeCustomer, ChargeMeteringPoint } from './endpoints';

export interface FeeOrg {
  orgNo: string;
  orgName: string;
}

/** What is analysed: an account, one of its metering points, or a bay of that. */
export interface FeeSelection {
  org: FeeOrg;
  customer: ChargeCustomer;
  point?: ChargeMeteringPoint;
  bay?: ChargeBay;
}

export interface FeeContentProps {
  selection: FeeSelection;
  month: Date;
  onMonthChange: (month: Date) => void;
}

/** All in which the three analyses differ; `FeeScreen` does the rest. */
export interface FeeAnalysis {
  customerList: Endpoint<string, ChargeCustomer[]>;
  /** The field of an account that the route's `house` names. */
  houseField: 'id' | 'customerId';
  /** A point at which this count is above 1 is analysed bay by bay. */
  splitBy?: 'diffConsumptionTypeNum' | 'diffPfStandardTypeNum';
  /** The route's `bay` says with which bay to begin. */
  readsBayParam?: boolean;
  /** Only where a whole account is analysed can it be picked. The others differ in what they do when they start on one. */
  accountWithoutPoint: 'analyse' | 'tryNextOrg' | 'showEmpty';
  emptyTitle: string;
  /** Suspends while it loads. */
  Content: ComponentType<FeeContentProps>;
}
