/*
 * Checks a batch of usage records against a strict schema and answers with success or with a
 * refusal that says what is wrong. Nothing is stored.
 */
import { z } from 'zod';

import { refuse } from '../answer';
import { micro, simple } from '../micro';

/**
 * Only the shape is checked: `2024-99-99 99:99:99` would pass.
 */
const Time = z.string().regex(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/);

/**
 * Strict, so a field that isn't listed here is refused too.
 */
const Behavior = z.strictObject({
  sessionId: z.string().regex(/^[0-9a-f]{64}$/),
  userNo: z.string(),
  behaviorPath: z.string(),
  behaviorTime: Time,
  moduleName: z.string().optional(),
  functionName: z.string().optional(),
  clientOs: z.string(),
  clientType: z.string(),
  clientScreenResolution: z.string(),
  actionTarget: z.string(),
  actionType: z.enum(['MenuClick', 'LinkClick']),
  exitTime: Time,
});

/** Takes the records of what users open. Nobody reads them here, but a wrong one is refused. */
export default () => {
  micro.post('spm-data-analysis-microservice-business/data/behavior/app/batch-save', ({ args }) => {
    // The records are the values of `args`, whatever their keys; an empty batch passes.
    const { error } = z.array(Behavior).safeParse(Object.values(args));
    return error ? refuse(`记录有误：${z.prettifyError(error)}`) : simple('已保存');
  });
};
