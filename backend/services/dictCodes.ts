/*
 * Lists the codes of the type that a call names.
 */
import { list, micro } from '../micro';
import { codesOf } from '../world/codes';

export default () => {
  micro.post('spm-common-microservice-business/code/list', ({ text }) => list(codesOf(text('codeType'))));
};
