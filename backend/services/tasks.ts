/*
 * Answers for a user's work list: whether they may act, how many tasks each module has, and the
 * tasks themselves page by page. The tasks come from `tasksOf` for the user and a comma-separated
 * list of modules.
 */
import { countBy } from 'es-toolkit';

import { found, list, micro, page } from '../micro';
import { permissionsOf } from '../world/accounts';
import type { User } from '../world/organisations';
import { mayActOn, tasksOf } from '../world/workflows';

const WORK_LIST = 'pdm-microservice-business/pdm/worklist';

/** Nobody without permissions has a part in a workflow. */
const takesPart = (user: User) => permissionsOf(user).length > 0;

export default () => {
  // `mayActOn` decides where it has an answer, and a `false` from it stands. Only null or
  // undefined falls through to the general question of permissions.
  micro.post('apply-common-microservice-business/apply/common/checkUserAuth', ({ user, text }) => ({
    result: mayActOn(text('uuid'), user) ?? takesPart(user),
  }));
  micro.post(`${WORK_LIST}/statisticFlowInfoList`, ({ user, text }) => {
    const modules = text('module').split(',');
    const counts = countBy(tasksOf(user, modules), ({ module }) => module);
    // Goes by the modules asked for, not by those counted, so a module without tasks is still
    // sent, with 0.
    return list(modules.map(id => ({ id, count: counts[id] ?? 0 })));
  });
  micro.post(`${WORK_LIST}/queryWorkListData`, ({ user, args, number }) => {
    const limit = number('limit');
    // The request gives an offset, while `page` takes a page number from 1: start 40 with limit 20
    // is page 3.
    return page(found(tasksOf(user, String(args.module).split(','))), number('start') / limit + 1, limit);
  });
};
