import { confirm } from '~/core/device/confirm';
import { getMsgKey, notifyError, notifyPromise, type OperationOptions } from '~/core/kit/errorNotice';
import { Messager } from '~/core/kit/Messager';

import type { FormInstance } from './FormInstance';
import { getFormErrorMessage } from './getFormErrorMessage';

export interface SubmitOptions extends Omit<OperationOptions, 'key'> {
  /** All toasts of one call stand under one key. */
  messageKey?: string;
  /** False leaves the submission to itself. */
  notifySubmiting?: boolean;
  /** What to do with an unchanged form: ask, refuse with a notice, or send it all the same. */
  checkPristine?: 'inquiry' | 'notify' | 'none';
  /** Refuse before the form is asked. */
  positiveValidate?: boolean;
  formatErrorMessage?: (errors: object) => string;
}

const confirmUnchanged = (operation: string) => confirm({ title: '提醒', message: `当前数据没有修改，是否确认${operation}`, yes: '确认' });

/**
 * For a button that checks the form only once its uploads are in. False, and shown, when one of them has failed meanwhile; false
 * without a word when the button is no longer there.
 */
export async function waitForUploads(form: Pick<FormInstance, 'whenWhole'>, isShown = { current: true }) {
  try {
    await form.whenWhole();
    return isShown.current;
  } catch (error) {
    if (isShown.current) notifyError(error);
    return false;
  }
}

/** Sends a form as its save and send buttons do: questions, progress and outcome included. */
export async function submit(form: Pick<FormInstance, 'getState' | 'submit'>, options: SubmitOptions = {}) {
  const {
    messageKey: key = getMsgKey('FormSubmit'),
    notifySubmiting = true,
    checkPristine = 'inquiry',
    positiveValidate = false,
    formatErrorMessage = getFormErrorMessage,
    ...texts
  } = options;
  const { operation = '提交' } = texts;
  if (form.getState().submitting) return;
  const refuse = () => {
    const { hasValidationErrors, errors } = form.getState();
    if (hasValidationErrors) Messager.error(formatErrorMessage(errors), key);
    return hasValidationErrors;
  };

  if (positiveValidate && refuse()) return;
  if (form.getState().pristine) {
    if (checkPristine === 'notify') {
      Messager.warn(`数据未修改，无需${operation}`, key);
      return;
    }
    if (checkPristine === 'inquiry' && !(await confirmUnchanged(operation))) return;
  }
  const submission = form.submit();
  if (!submission) refuse();
  else if (notifySubmiting) await notifyPromise(submission, { key, ...texts });
  else submission.catch(() => {});
}
