import { useEffect, useRef } from 'react';

import { useFormInstance } from '~/core/form/Form';
import { useFieldValue } from '~/core/form/useFormValue';

import { useUserInfo } from './userInfo';

interface Props {
  /** The form's field with the person. */
  peopleNodeKey: string;
  /** The field that takes the person's phone number. */
  phoneKey: string;
}

/** Keeps a phone number in step with the person chosen beside it. Draws nothing. */
export function FetchPhoneWithUserNo({ peopleNodeKey, phoneKey }: Props) {
  const form = useFormInstance();
  const person = useFieldValue<{ id?: string | number } | undefined>(peopleNodeKey);
  const personNo = String(person?.id ?? '');
  const phone = useFieldValue<string | undefined>(phoneKey) ?? '';
  const [info] = useUserInfo(personNo);

  /** As of the last change, with the person whose number is still to come. */
  const last = useRef({ personNo, phone, awaited: phone ? '' : personNo });
  useEffect(() => {
    const now = last.current;
    const write = (next: string) => {
      now.phone = next;
      form.fill({ [phoneKey]: next });
    };
    const isKept = phone === now.phone;
    now.phone = phone;
    if (personNo && personNo !== now.personNo) {
      // A number that comes with the person is the record's own.
      now.awaited = isKept ? personNo : '';
      // The former person's number must not be saved for this one.
      if (isKept && now.personNo && phone) write('');
      now.personNo = personNo;
    } else if (!isKept) {
      now.awaited = '';
    }
    if (info && now.awaited === personNo && personNo) {
      now.awaited = '';
      if (info.mobile) write(info.mobile);
    }
  }, [form, phoneKey, personNo, phone, info]);
  return null;
}
