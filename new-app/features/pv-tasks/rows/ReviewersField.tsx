import { useQuery } from '@tanstack/react-query';
import { xor } from 'es-toolkit';
import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';

import { useFieldValue } from '~/core/form/useFormValue';
import * as Sheet from '~/core/ui/BottomSheet';
import { Button } from '~/core/ui/Button';
import { cn } from '~/core/ui/cn';
import { useFormControlContext } from '~/core/ui/FormControlProvider';
import { Field, PickerRow } from '~/core/ui/FormRows';
import { NoChoices, useChoiceQuery } from '~/core/ui/NoChoices';
import { Pressable } from '~/core/ui/Pressable';
import { Text } from '~/core/ui/Text';

import type { OrderType } from '../endpoints';
import { joinNamed } from '../people';
import { queryAvailablePVReviewers } from '../queries';
import { usePair, type PairProps } from './usePair';

const MAX_COUNT = 5;

interface Reviewer {
  id: string;
  name: string;
}

const toReviewers = (users: { userNo: string; userName: string }[]) =>
  users.map(({ userNo, userName }) => ({ id: userNo, name: userName }));

function ReviewerList({
  reviewers,
  chosen,
  onChoose,
}: Record<'reviewers' | 'chosen', Reviewer[]> & { onChoose: (chosen: Reviewer[]) => void }) {
  const [ids, setIds] = useState(() => chosen.map(({ id }) => id));
  return (
    <>
      <View className="gap-2 px-4 pb-4">
        {reviewers.map(({ id, name }) => {
          const isIn = ids.includes(id);
          const isOff = !isIn && ids.length >= MAX_COUNT;
          return (
            <Pressable
              key={id}
              role="checkbox"
              aria-checked={isIn}
              disabled={isOff}
              className={cn('rounded-md border border-border p-3', isIn && 'border-primary bg-primary/10', isOff && 'opacity-50')}
              onPress={() => setIds(xor(ids, [id]))}
            >
              <Text className={cn(isIn && 'text-primary')}>{name}</Text>
            </Pressable>
          );
        })}
      </View>
      <Sheet.Footer>
        <Sheet.Close asChild onPress={() => onChoose(reviewers.filter(({ id }) => ids.includes(id)))}>
          <Button className="flex-1">确定</Button>
        </Sheet.Close>
      </Sheet.Footer>
    </>
  );
}

/** Who shall accept the order, out of those who may accept one of its type. A sole reviewer is chosen at once. */
export function ReviewersField({ orderType, ...props }: PairProps & { orderType: OrderType }) {
  const query = useQuery({ ...queryAvailablePVReviewers(orderType), select: toReviewers });
  const { data: reviewers } = query;
  const choiceQuery = useChoiceQuery(query);
  const { readOnly } = useFormControlContext();
  const [stored, choose, propose] = usePair(props);
  const names = useFieldValue(props.name);
  const chosen = reviewers?.filter(({ id }) => stored.some(other => other.id === id)) ?? [];

  const hasValue = stored.length > 0 || Boolean(names);
  const isSettled = useRef(false);
  useEffect(() => {
    if (hasValue) isSettled.current = true;
    if (isSettled.current || readOnly || reviewers?.length !== 1) return;
    isSettled.current = true;
    propose(reviewers);
  }, [hasValue, readOnly, reviewers, propose]);

  return (
    <Field {...props}>
      {() => (
        <Sheet.Root>
          <Sheet.Trigger asChild>
            <PickerRow label={props.label} shown={names || joinNamed(chosen).name} />
          </Sheet.Trigger>
          <Sheet.Content>
            <Sheet.View>
              <Sheet.Header>
                <Sheet.Title>{`选择${props.label ?? '人员'}最多${MAX_COUNT}个`}</Sheet.Title>
              </Sheet.Header>
              {reviewers?.length ? (
                <ReviewerList reviewers={reviewers} chosen={chosen} onChoose={choose} />
              ) : (
                <NoChoices query={choiceQuery} emptyText="暂无可用人员，请前往配置" />
              )}
            </Sheet.View>
          </Sheet.Content>
        </Sheet.Root>
      )}
    </Field>
  );
}
