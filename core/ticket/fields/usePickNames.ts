import { differenceBy, escapeRegExp } from 'es-toolkit';

import type { FieldOrgPickerMultipleProps, OrganizationFieldValue } from '~/core/fields/FieldOrgPicker';
import { identityOf } from '~/core/people/organizationKey';
import { OrganizationSelector } from '~/core/people/organizationSlice';
import { usePickOrganization } from '~/core/people/usePickOrganization';
import { useAppStore } from '~/core/store/hooks';

type Person = ReturnType<typeof identityOf>;

const BETWEEN = '[\\s,，、;；]';
const AROUND = new RegExp(`^${BETWEEN}+|${BETWEEN}+$`, 'g');

/** Where a name stands by itself, with what parts it from the one before. */
const placeOf = ({ name }: Person) => new RegExp(`(?:^|${BETWEEN}+)${escapeRegExp(name)}(?=${BETWEEN}|$)`);

/** A text of names as it was typed, but for who was newly ticked or unticked. */
export function followPick(text: string, before: readonly Person[], after: readonly Person[], separator = ',') {
  let names = text;
  // Of two namesakes each has his own place; whoever was typed before he was ticked has one already.
  const surplusOf = (person: Person) => names.split(placeOf(person)).length - 1 - after.filter(({ name }) => name === person.name).length;
  for (const person of differenceBy(before, after, ({ id }) => id)) {
    if (surplusOf(person) > 0) names = names.replace(placeOf(person), '').replace(AROUND, '');
  }
  for (const person of differenceBy(after, before, ({ id }) => id)) {
    if (surplusOf(person) < 0) names = [names.replace(AROUND, ''), person.name].filter(Boolean).join(separator);
  }
  return names;
}

/** Lets people be picked into a text of names that users type in, too. Whoever has been deleted from it is ticked no more. */
export function usePickNames({ separator, onOpening }: Pick<FieldOrgPickerMultipleProps, 'separator' | 'onOpening'> = {}) {
  const pick = usePickOrganization();
  const { getState } = useAppStore();
  const personOf = (userNo: string): Person => {
    const node = OrganizationSelector.user(getState(), userNo);
    return node ? identityOf(node) : { id: userNo, name: userNo };
  };
  return ({ id, name: text }: OrganizationFieldValue, onChange: (value: OrganizationFieldValue) => void) => {
    // Under which name somebody stands who can't be loaded, nobody knows.
    const isNamed = (userNo: string) => !OrganizationSelector.user(getState(), userNo) || placeOf(personOf(userNo)).test(text);
    const ticked = text.trim() ? String(id).split(',').filter(Boolean).filter(isNamed) : [];
    void pick({
      ...onOpening?.(),
      pickable: 'U',
      multiple: true,
      // Only with a name does somebody who can't be loaded come back.
      defaultPickedKeys: ticked.map(userNo => ({ type: 'U', userNo, userName: userNo })),
      onPicked: ({ nodes }) => {
        const people = nodes.map(identityOf);
        onChange({ id: people.map(person => person.id).join(','), name: followPick(text, ticked.map(personOf), people, separator) });
      },
    });
  };
}
