/*
 * Serves the defect orders of solar stations. A new order is filed as soon as its form is asked
 * for, then filled in, saved and sent under the uuid it got. Sending on and sending back end in
 * the same write to `pvDefects`, and the acceptance result in the record must agree with the path
 * called.
 */
import { omit } from 'es-toolkit';
import { randomUUID } from 'node:crypto';

import { refuse, type Call } from '../../answer';
import { entity, micro, page, simple } from '../../micro';
import { formatTime } from '../../world/clock';
import { pvDefects } from '../../world/flows/pvOrders';
import { reviewersOf } from '../../world/pvOrders/staff';
import { askedStation, deleteOrder, ordersAt } from './asked';
import { attachTo, detachFrom } from './attachments';

const AT = 'wcccommon-microservice-business/flaw';

/** It is filed at once, so that it can take attachments. Its number is told when it has been sent. */
function newTemplate({ user }: Call) {
  // The first reviewer is entered as acceptor. If the organisation has none, the three fields stay
  // undefined.
  const [acceptor] = reviewersOf(user.orgNo, 'DEFECT');
  // prettier-ignore
  const { record } = pvDefects.add({
    queryType: 'gf', attachmentList: [],
    tbDeptNo: user.deptNo, tbDeptName: user.deptName, tbrId: user.userNo, tbrName: user.userName, tbDate: formatTime(Date.now()),
    postYsrId: acceptor?.userNo, postYsrName: acceptor?.userName, postYsrPhone: acceptor?.mobile,
  }, { author: user.userNo });
  // Only this reply hides the number; the filed record is not changed.
  return { ...record, flawNo: null };
}

/** Attachments change by their own calls alone. */
const defectIn = (call: Call) => ({
  ...omit(call.args, ['attachmentList']),
  ...askedStation(call, call.args.factoryId),
  uuid: call.text('uuid'),
  status: call.text('status'),
});

/** An acceptance is sent, and a rejection goes back. */
function move(call: Call, way: 'send' | 'back') {
  const { status, ysjr } = call.args;
  // Going back requires status "QXYS" with `ysjr` "10", and that pair may not go by `send`. So
  // `back` with any other result is refused, and so is `send` with this one. `way` serves for this
  // check alone.
  if ((way === 'back') !== (status === 'QXYS' && ysjr === '10')) refuse('验收结果与操作不符');
  pvDefects.send(defectIn(call), call.user);
  return simple('操作成功');
}

export default () => {
  micro.post(`${AT}/list`, call =>
    page(ordersAt(pvDefects, call, call.text('status'), call.args.factoryId), call.number('page'), call.number('results')),
  );
  // Each call with flag "0" files another order, so it is not a plain read.
  micro.post(`${AT}/queryFlawByUuid`, call =>
    entity(call.text('flag') === '0' ? newTemplate(call) : pvDefects.get(call.text('uuid'), call.user).record),
  );
  micro.post(`${AT}/send`, call => move(call, 'send'));
  micro.post(`${AT}/back`, call => move(call, 'back'));
  micro.post(`${AT}/save`, call => {
    pvDefects.save(defectIn(call), call.user);
    return simple('保存成功');
  });
  micro.post(`${AT}/delete`, call => deleteOrder(pvDefects, call, call.text('uuids'), ['QXTB', 'QXXQ']));

  // `detachFrom` goes by the `uuid` that `attachTo` gives, not by `fileId`. The thumbnail is the
  // file's own address, since no smaller picture is made.
  micro.post(`${AT}/attachment/upload`, call =>
    attachTo(pvDefects, call, file => ({
      ...file,
      fileId: randomUUID(),
      ywType: 'flaw',
      ywUuid: call.text('uuid'),
      humbnailUrl: file.attachUrl,
    })),
  );
  micro.post(`${AT}/attachment/delete`, call => detachFrom(pvDefects, call));
};
