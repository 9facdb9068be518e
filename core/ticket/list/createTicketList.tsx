import { noop } from 'es-toolkit';
import { useNavigation as useScreen } from 'expo-router';
import { useCallback, useLayoutEffect, useState, type ReactNode } from 'react';
import { View } from 'react-native';

import { Button } from '~/core/kit/Button';
import { HeaderAction } from '~/core/kit/HeaderAction';
import { Loading, PureHud } from '~/core/kit/Hud';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useNavigation } from '~/core/navigation/navigation';
import { useReloadOnReturn } from '~/core/navigation/useReloadOnReturn';
import { usePagingListSWR } from '~/core/paging/usePagingSWR';
import { useFunc } from '~/core/tools/reactHooks';
import type { Shelf } from '~/core/workflow/createRecordTable';
import { RecordList, type CardProps, type Paged } from '~/core/workflow/RecordList';
import { useShelvedPages } from '~/core/workflow/useShelvedPages';

import { listOf } from '../endpoints';
import { archivedCardOf, cardOf } from '../model/cardOf';
import { DRAFT, stepAt } from '../model/names';
import type { TicketKind, TicketRecord } from '../model/TicketKind';
import { useTaskPermissionCheck } from '../useTaskPermissionCheck';
import { Removable, type Removal } from './Removable';
import { TicketCard } from './TicketCard';
import { useExport } from './useExport';

/** Another object for each press of a kind's button. */
export interface KindChoice {
  kind: TicketKind;
}

/** What a list's request asks for, and the rows in which the user chooses that. */
export type UseFilter = (choice: KindChoice) => readonly [filter: object, rows: ReactNode];

interface TicketListKind {
  title: string;
  /** Several have a button each. */
  kinds: readonly [TicketKind, ...TicketKind[]];
  /** Where its rows are kept; in the request cache unless given. */
  shelfOf?: (kind: TicketKind) => Shelf<TicketRecord>;
  useFilter: UseFilter;
  pageSize?: number;
  /** Its cards name who has done the work, in place of whom the ticket waits for. */
  isArchive?: boolean;
  /** A swipe offers to delete the ticket. */
  remove?: Removal;
  /** A tap opens the ticket: once the server has said whether it is the user's turn, or at once. */
  opens?: 'checked' | 'unchecked';
  /** Beside `uuid` and `enabled`. */
  paramsOf?: (kind: TicketKind, record: TicketRecord) => object;
  /** The header offers "拟票" for the kinds that have a screen for it. It gives what that screen is opened with. */
  drafts?: (kind: TicketKind) => object;
  /** A long press exports the ticket. */
  exports?: boolean;
  reloadsOnReturn?: boolean;
  /** A hook that has it loaded again at other times. */
  useReloads?: (refresh: () => void) => void;
}

type UsePages = (kind: TicketKind, filter: object) => readonly [list: Paged<TicketRecord>, refresh: () => void];

function pagesOf({ shelfOf, pageSize }: TicketListKind): UsePages {
  if (shelfOf) {
    return function useShelved(kind, filter) {
      const [list, { refresh }] = useShelvedPages(shelfOf(kind), listOf(kind), filter, { pageSize });
      return [list, refresh];
    };
  }
  return function useCached(kind, filter) {
    const [list, { mutate }] = usePagingListSWR(listOf(kind), ({ start, limit }) => ({ start, limit, ...filter }), { limit: pageSize });
    return [list, useFunc(() => void mutate())];
  };
}

/** Makes a screen that lists tickets, one kind at a time. */
export function createTicketList(settings: TicketListKind) {
  const { title, kinds, useFilter, isArchive, remove, useReloads = noop, opens, paramsOf, drafts } = settings;
  const usePages = pagesOf(settings);
  const textsOf = isArchive ? archivedCardOf : cardOf;

  return function TicketList() {
    const styles = useThemedStyles(listStyles, []);
    const [choice, setChoice] = useState<KindChoice>({ kind: kinds[0] });
    const { kind } = choice;
    const [filter, filterRows] = useFilter(choice);
    const [list, refresh] = usePages(kind, filter);
    useReloads(refresh);
    useReloadOnReturn(() => {
      if (settings.reloadsOnReturn) refresh();
    });

    const { navigate } = useNavigation();
    const screen = useScreen();
    useLayoutEffect(() => {
      const { draftRoute } = kind;
      const draft = drafts && draftRoute && (() => navigate(draftRoute, drafts(kind)));
      screen.setOptions({
        title,
        headerRight: draft ? () => <HeaderAction title="拟票" onPress={draft} /> : undefined,
      });
    }, [screen, kind, navigate]);

    const checkPermission = useTaskPermissionCheck();
    function open(record: TicketRecord) {
      const params = { uuid: record.uuid, ...paramsOf?.(kind, record) };
      const draftRoute = stepAt(kind, record.status) === DRAFT && kind.draftRoute;
      const show = (enabled?: boolean) =>
        draftRoute ? navigate(draftRoute, { ...params, enabled, ...drafts?.(kind) }) : navigate(kind.route, { ...params, enabled });
      if (opens === 'checked') checkPermission(record.uuid ?? '', show);
      else if (opens) show();
    }

    const Card = useCallback(
      (props: CardProps<TicketRecord>) => {
        const card = <TicketCard {...props} isSpaced={!remove} texts={textsOf(kind, props.record)} />;
        return remove ? (
          <Removable {...remove} kind={kind} record={props.record} index={props.index} onRemoved={refresh}>
            {card}
          </Removable>
        ) : (
          card
        );
      },
      [kind, refresh],
    );
    const [exportTicket, isExporting] = useExport();
    return (
      <View style={styles.screen}>
        {filterRows}
        {kinds.length > 1 && (
          <View style={styles.kinds}>
            {kinds.map(one => (
              <Button
                key={one.kind}
                size="small"
                type={one === kind ? 'solid' : 'outline'}
                title={one.kind}
                onPress={() => setChoice({ kind: one })}
              />
            ))}
          </View>
        )}
        <RecordList
          list={list}
          Card={Card}
          onOpen={open}
          onHold={settings.exports ? record => void exportTicket(kind, record) : undefined}
        />
        <PureHud visible={isExporting}>
          <Loading text="文件生成中，请稍候" />
        </PureHud>
      </View>
    );
  };
}

const listStyles = styleFactory(theme => ({
  screen: { flex: 1 },
  kinds: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: theme.h_spacing_sm,
    paddingHorizontal: theme.h_spacing_lg,
    paddingTop: theme.v_spacing_xs,
    paddingBottom: theme.v_spacing_md,
    backgroundColor: theme.fill_base,
  },
}));
