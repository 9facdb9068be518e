/*
 * Registers the statistics of repairs, which draw on two flows: repair orders and fault records.
 * The rankings join both, while each of the other methods keeps to one of them. What counts as
 * finished differs: an order by its last status, a fault by its result.
 */
import { faultRecords, repairs, type FaultRecord } from '../../world/flows/repairs';
import { completion, recordsOf, serveStatistics, tally } from './serveStatistics';

/** A fault that was only patched, or not mended at all, is still to be dealt with. */
const isMended = ({ clResult }: FaultRecord) => clResult === '10';

export default () =>
  serveStatistics({
    name: 'Repair',
    // Each record brings its own unit along and gets its person under a common name. Someone with
    // 3 orders and 2 faults has a `count` of 5, split into `repairTask` 3 and `debugRecord` 2.
    ranked: call => [
      ...recordsOf(repairs, call).map(order => ({ ...order, userNo: order.fzrId, userName: order.fzrName, column: 'repairTask' })),
      ...recordsOf(faultRecords, call).map(fault => ({ ...fault, userNo: fault.clrId, userName: fault.clrName, column: 'debugRecord' })),
    ],
    columns: ['repairTask', 'debugRecord'],
    methods: {
      getRepairResultStatistics: call => completion(recordsOf(repairs, call), ({ status }) => status === 'end'),
      getRepairTaskStatusStatistics: call => tally(recordsOf(repairs, call), ['gzsl', 'gzqx', 'gzgd', 'end'], ({ status }) => status),
      getDebugRecordResultStatistics: call => completion(recordsOf(faultRecords, call), isMended),
      queryDebugRecordList(call) {
        const { finished } = call.args;
        const found = recordsOf(faultRecords, call).filter(fault => finished == null || isMended(fault) === finished);
        return call.paged(found);
      },
    },
  });
