import { skipToken } from '@tanstack/react-query';
import { useState } from 'react';

import { useAnalysis } from '~/core/analysis/useAnalysis';
import { useThunkSource } from '~/core/energy/useThunkSource';
import { ListPicker, type ListPickerProps } from '~/core/pick/ListPicker';
import type { Choice } from '~/core/pick/useListChoice';
import { useReadAnew } from '~/core/state/useReadAnew';
import { useAppDispatch, useAppSelector } from '~/core/store/hooks';

import type { Team } from '../state/endpoints';
import { loadTeams, TeamSelectors } from '../state/team';

/** One of the teams that a unit has in a month ("YYYY-MM"): the same as before if it is among them, else the first. */
export function useTeam(factoryId: string | undefined, date: string): Choice<Team> {
  const items = useAppSelector(state => (factoryId ? TeamSelectors.teams(state, factoryId, date) : undefined));
  const { loading, failed, retry } = useAnalysis(useThunkSource(loadTeams), factoryId && !items?.length ? { factoryId, date } : skipToken);
  const dispatch = useAppDispatch();
  useReadAnew(items?.length ? items : undefined, () => factoryId && dispatch(loadTeams({ factoryId, date })));
  const [id, setId] = useState<string>();
  const value = items?.find(team => team.id === id) ?? items?.[0];
  if (value && value.id !== id) setId(value.id);
  return { items: value && items, loading, failed, retry, value, onValueChange: team => setId(team.id) };
}

export function TeamPicker(props: ListPickerProps<Team>) {
  const { value, loading, failed } = props;
  const placeHolder = failed ? '加载失败' : loading ? '请选择班组' : '无可用班组';
  return <ListPicker title="选择班组" preselect placeHolder={placeHolder} disabled={!value && !failed} {...props} />;
}
