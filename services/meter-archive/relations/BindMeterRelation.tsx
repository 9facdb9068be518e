import { useMemo, useRef, useState } from 'react';
import { View } from 'react-native';

import { call } from '~/core/api/call';
import type { Id } from '~/core/api/replyParts';
import { Button } from '~/core/kit/Button';
import { Loading, PureHud } from '~/core/kit/Hud';
import { Messager } from '~/core/kit/Messager';
import { useResumeEffect } from '~/core/navigation/navigation';
import { withHandedParams } from '~/core/navigation/withHandedParams';
import { afterWrite } from '~/core/state/afterWrite';
import { useInitialize } from '~/core/store/Initialize';
import { useChangeEffect } from '~/core/tools/reactHooks';

import { EmptyList } from '../EmptyList';
import { createRelation, RelatedFilter, type MeterRelationDevices } from '../endpoints';
import { HeaderActions } from '../HeaderActions';
import { pageStyles } from '../pageStyles';
import { RelationSwitch } from '../RelationSwitch';
import { TileList } from '../TileList';
import { useLoadDevices, useMeter, useRelationWrite } from './useMeter';

const { UNBIND, BINDED, ALL } = RelatedFilter;

function BindRelation() {
  const loadDevices = useLoadDevices();
  const [filter, setFilter] = useState(UNBIND);
  const held = useRef(new Map<number, MeterRelationDevices | null>());
  const [{ data: reply, status }, { refresh, reset }] = useInitialize(async () => {
    // A reply that comes after a binding goes to the map that was dropped.
    const replies = held.current;
    if (!replies.get(filter)) replies.set(filter, await loadDevices(filter));
    return replies.get(filter);
  });
  useChangeEffect(reset, [filter]);
  useResumeEffect(refresh);
  const sections = useMemo(() => reply?.screens?.map(({ name, data }) => ({ title: name, groups: data })), [reply]);

  const dropHeld = () => void (held.current = new Map());
  const { header, write, isWriting } = useMeter(reply, dropHeld);
  const writeRelation = useRelationWrite();
  const [devId, select] = useState<Id>();
  async function bind() {
    if (!reply) throw new Error('The meter is not known yet');
    const reload = () => {
      dropHeld();
      refresh(true);
    };
    const relation = { devId, meterId: reply.meterId, model: reply.model };
    await afterWrite(
      writeRelation(() => call(createRelation, relation), devId, true),
      reload,
    );
    Messager.info('关联成功');
    select(undefined);
  }

  return (
    <View style={pageStyles.page}>
      <HeaderActions {...header} />
      <RelationSwitch filters={[UNBIND, BINDED, ALL]} value={filter} onChange={setFilter} />
      <TileList
        sections={sections}
        textOf={({ name }) => name}
        isSelected={({ id }) => id === devId}
        onPress={({ id }) => select(id)}
        empty={<EmptyList status={status} loadingText="加载中" onRetry={reset} />}
      />
      <Button title="确定" style={pageStyles.bottomButton} onPress={() => void write('关联失败', bind)} />
      <PureHud visible={isWriting}>
        <Loading />
      </PureHud>
    </View>
  );
}

/** It deletes the meter that it was opened for. */
export const BindMeterRelation = withHandedParams(BindRelation);
