/*
 * Lists, draws up, changes and signs sales contracts, and serves their PDF documents. Contracts
 * sit in the shared `filing()` store and point to a filing record, whose status decides what may
 * happen: drawing up needs it recording, signing needs it in signing. Submitting the signing locks
 * the contract, moves the record to signed and only then hands the company over through `signFor`.
 */
import { attempt } from 'es-toolkit';
import type { Hono } from 'hono';
import { randomUUID } from 'node:crypto';
import { z } from 'zod';

import { ALL_ROWS, refuse, type Call } from '../../answer';
import { list, micro, simple } from '../../micro';
import { formatTime } from '../../world/clock';
import { pdfReply } from '../../world/pdf';
import { documentContent, entriesOf, readContent } from '../../world/selling/contractContent';
import { ContractStatus, moveRecord, NO, numberOf, RecordStatus, YES, type Contract } from '../../world/selling/Filing';
import { filing, recordToChange, signFor } from '../../world/selling/filingTable';
import { contractFor, contractsOf, documentOf, DOCUMENTS } from './contractAccess';
import { serveSelling } from './serveSelling';

const CONTRACTS = 'sem-microservice-business/sem/contract';

function listed(contract: Contract, call: Call) {
  // `record` is a whole object with its moves and followers, so only its uuid and company number
  // go out; the raw `entries` are left out because `entriesOf` supplies them.
  const { record, signing, entries: _, ...own } = contract;
  return {
    ...entriesOf(contract),
    ...own,
    ...signing,
    recordUuid: record.uuid,
    companyNo: record.companyNo,
    htfjUrl: documentOf(contract, call),
  };
}

/** The texts of the form. What the service itself keeps of a contract comes back with them, and is listed over them. */
function entriesSent({ args }: Call) {
  // Anything that isn't a string is dropped, so { contractNo: 'A1', pages: 3 } leaves {
  // contractNo: 'A1' }.
  const entries = Object.fromEntries(Object.entries(args).flatMap(([name, value]) => (typeof value === 'string' ? [[name, value]] : [])));
  // Parsed only to see whether it throws; the result is thrown away and the texts are stored as
  // sent.
  const [unreadable] = attempt(() => readContent(entries));
  return unreadable ? refuse('合同内容无法读取') : entries;
}

function drawUp(call: Call) {
  const record = recordToChange(call.user, call.text('recordUuid'), RecordStatus.recording);
  const { contracts } = filing();
  // Read before the list is touched, so that refused content leaves no half-made contract behind.
  const entries = entriesSent(call);
  contracts.unshift({
    uuid: randomUUID(),
    record,
    entries,
    contractNo: entries.contractNo?.trim() || numberOf('contract', contracts),
    contractStatus: ContractStatus.fillup,
    islock: NO,
    contractCreateDate: formatTime(Date.now()),
  });
}

function change(call: Call) {
  const contract = contractFor(call.user, call.text('uuid'));
  // No status is asked for here, because a contract may also be saved after its record has left
  // recording, once a modification has unlocked it.
  const record = recordToChange(call.user, contract.record.uuid);
  if (contract.islock !== NO) refuse('合同已锁定，请先申请修改');
  const entries = entriesSent(call);
  // Replaces the texts as a whole: one that is missing from this save is gone, not kept from the
  // last.
  contract.entries = entries;
  // A blank number keeps the contract's present one, where drawing up would take a new one.
  contract.contractNo = entries.contractNo?.trim() || contract.contractNo;
  // A passed request opens the contract for one save.
  if (record.recordStatus !== RecordStatus.recording) contract.islock = YES;
}

/** Sales contracts: drawn up, changed, signed, and their documents. */
export default (app: Hono) => {
  micro.post(`${CONTRACTS}/queryContractBaseInfoList`, call => {
    const { recordUuid } = call.args;
    const wanted = contractsOf(call.user).filter(({ record }) => !recordUuid || record.uuid === recordUuid);
    return list(call.paged(wanted, ALL_ROWS).map(contract => listed(contract, call)));
  });

  micro.post(`${CONTRACTS}/saveContractBaseInfo`, call => {
    (call.args.uuid ? change : drawUp)(call);
    return simple('保存成功');
  });

  serveSelling({
    SaveContractSignData({ user, text, read }) {
      const contract = contractFor(user, text('uuid'));
      const record = recordToChange(user, contract.record.uuid, RecordStatus.signing);
      const { isSubmit, ...signing } = read({
        sendType: z.enum(['visit', 'express']),
        courierNo: z.string().optional(),
        contractSignDate: z.string().min(1),
        isSubmit: z.boolean(),
      });
      contract.signing = signing;
      // Without submission only the signing details are kept; the record stays in signing, so they
      // can be saved again.
      if (!isSubmit) return;
      contract.contractStatus = ContractStatus.signed;
      contract.islock = YES;
      moveRecord(record, RecordStatus.signed, user);
      signFor(record);
    },
  });

  // The path must stay in step with the one that `documentOf` builds.
  app.get(`${DOCUMENTS}/:uuid/contract.pdf`, c => {
    const contract = filing().contracts.find(({ uuid }) => uuid === c.req.param('uuid'));
    return contract ? pdfReply(documentContent(contract), contract.contractNo) : c.notFound();
  });
};
