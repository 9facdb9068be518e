/*
 * Lists the reviewers in the caller's organisation for a type of order, and tells which photos get
 * verified.
 */
import { pick } from 'es-toolkit';

import { entity, list, micro } from '../../micro';
import { TOP_ORG } from '../../world/organisations';
import { reviewersOf } from '../../world/pvOrders/staff';

const AT = 'ism-microservice-business/permission';

export default () => {
  micro.post(`${AT}/reviewer/available`, ({ user, text }) =>
    list(reviewersOf(user.orgNo, text('orderType')).map(reviewer => pick(reviewer, ['userNo', 'userName', 'orgNo', 'orgName']))),
  );
  // The top organisation has all photos verified, the others only those of abnormal items.
  micro.post(`${AT}/imageVerify/config`, ({ user: { orgNo } }) =>
    entity({ uuid: `photo-rule-${orgNo}`, org: orgNo, verifyType: orgNo === TOP_ORG ? 'ALL' : 'ABNORMAL' }),
  );
};
