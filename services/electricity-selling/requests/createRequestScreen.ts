import { omit } from 'es-toolkit';

import { call } from '~/core/api/call';
import type { Endpoint } from '~/core/api/endpoint';
import type { Row } from '~/core/fields/FormRows';
import type { FootAction } from '~/core/form/SubmitButton';
import { createWorkflow } from '~/core/workflow/createWorkflow';
import { now, type Defaults, type FillSources } from '~/core/workflow/defaults';
import type { Tab, WorkflowKind, WorkflowParams } from '~/core/workflow/WorkflowKind';

import { CommonBooleanValue } from '../parts/CommonBooleanValue';
import type { SellingRequest } from './endpoints';

type Mode = 'apply' | 'audit' | 'view';

interface RequestParams extends WorkflowParams {
  mode: Mode;
  values: SellingRequest;
}

interface RequestKind extends Pick<WorkflowKind<SellingRequest>, 'rules'> {
  title: string;
  save: Endpoint<SellingRequest, unknown>;
  /** By mode, for the fields that the request leaves empty. */
  presets: Partial<Record<Mode, Defaults<SellingRequest>>>;
  /** An audit begins with its presets, whatever the request holds. */
  auditsAnew?: boolean;
  /** An application needs nothing from its opener. */
  startsBlank?: boolean;
  /** A hook. Unless given, whoever finds the request in a list may audit it. */
  useMayAudit?: () => boolean;
  tabs: (mode: string) => readonly Tab<SellingRequest>[];
}

/** Makes the screen on which a kind of request is applied for, audited or read, as its opener says. The mode is the engine's step. */
export const createRequestScreen = ({
  title,
  save,
  presets,
  auditsAnew,
  startsBlank,
  useMayAudit = () => true,
  tabs,
  rules,
}: RequestKind) =>
  createWorkflow<SellingRequest, RequestParams, boolean>({
    source: {
      given({ mode, values }) {
        if (!values) return startsBlank && mode === 'apply' ? {} : undefined;
        return auditsAnew && mode === 'audit' ? omit(values, Object.keys(presets.audit ?? {})) : values;
      },
      uuidOf: ({ values }) => values?.uuid ?? undefined,
      aboutOf: ({ values }) => values?.recordUuid,
    },
    textParams: ['mode'],
    waiting: 'quiet',
    title: () => title,
    stepOf: (_, { mode }) => mode ?? 'view',
    useExtras: useMayAudit,
    mayAct: ({ step, extras: mayAudit }) => step === 'apply' || (step === 'audit' && mayAudit),
    defaults: presets,
    rules,
    tabs: ({ step }) => tabs(step),
    opensOn: 'request',
    tabView: { swipeEnabled: false, indicatorPosition: 'none' },
    actions: [],
    namesFailure: true,
    write: request => call(save, request).then(() => request),
    closesAfter: () => true,
  });

export const TO_THE_DAY = 'YYYY-MM-DD';

type Sources = FillSources<SellingRequest>;
export const myNumber = ({ user }: Sources) => user?.userNo;
export const myName = ({ user }: Sources) => user?.userName;

export const auditPresets = (format: string): Defaults<SellingRequest> => ({
  // A result that the request holds as empty is the auditor's to choose.
  shResult: ({ values }: Sources) => (values.shResult === undefined ? CommonBooleanValue.true : undefined),
  shrNo: myNumber,
  shrName: myName,
  shDate: now(format),
});

interface Half {
  rows: readonly Row[];
  foot: FootAction;
  /** The names of rows that take entries at the audit, too. */
  openAtAudit?: readonly string[];
}

/** The application on one tab, its audit on the other. */
export const requestTabs =
  (apply: Half, audit: Half) =>
  (mode: string): Tab<SellingRequest>[] => {
    const isApplying = mode === 'apply';
    const rows = apply.rows.map(row => ({ ...row, readOnlyWhen: () => !isApplying && !apply.openAtAudit?.includes(row.name ?? '') }));
    return [
      { key: 'request', title: '基本信息', content: [{ rows }], foot: isApplying ? apply.foot : undefined },
      {
        key: 'audit',
        title: '审核信息',
        step: 'audit',
        content: [{ rows: audit.rows }],
        foot: audit.foot,
        refused: isApplying && '当前无审核信息',
      },
    ];
  };

export const taskNoRow: Row = { label: '编号', name: 'taskNo', control: 'value', placeholder: '保存后生成' };
