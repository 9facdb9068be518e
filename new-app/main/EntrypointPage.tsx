/*
 * Shows the entrypoints in their groups, below the user's favourites and a search field that
 * narrows both. The stored favourites are cut down to what the user may see and given to
 * `useFavourites`, which keeps the edit in progress and hands the new keys back to be dispatched
 * to the store. The authorities decide what is shown and whether editing is possible at all, so
 * loading, failure and retry are handled in the favourites' box.
 */
import { type ReactNode, useState } from 'react';
import { Image, ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { isOffered, keepMembers, keywordsIn, matches } from '~/core/catalogue/catalogue';
import { useFavourites } from '~/core/catalogue/useFavourites';
import { Empty } from '~/core/kit/Empty';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { useAuthority } from '~/core/people/useAuthority';
import { useAppDispatch, useAppSelector } from '~/core/store/hooks';
import { Button } from '~/core/ui/Button';
import { Input } from '~/core/ui/Input';
import { Text } from '~/core/ui/Text';
import { FavouriteBadge } from '~/services/registry/FavouriteBadge';
import { selectOwnKeys, ServicesActions } from '~/services/registry/slice';

import { EntrypointGroups, Entrypoints } from './entrypoints';
import { EntrypointView } from './EntrypointView';

/**
 * The limit given to `useFavourites`, also shown while editing, as in `( 3/8 )`.
 */
const CAP = 8;
/**
 * `noMatch` is for favourites that exist but are hidden by the search, where the advice to add
 * some would mislead.
 */
const emptyTexts = { editing: '请在下方选择功能添加', none: '还没有设置常用功能，请编辑后添加', noMatch: '' };

/** The application centre. */
export function EntrypointPage() {
  // The inset is padding, which moves the content down but not the absolutely placed picture, so
  // that one still reaches behind the status bar.
  const { top } = useSafeAreaInsets();
  return (
    <View className="flex-1 bg-muted" style={{ paddingTop: top }}>
      <Image source={require('../img/header_bg.png')} className="absolute inset-x-0 top-0 h-[120px] w-full" />
      <EntrypointPageView />
    </View>
  );
}

function EntrypointPageView() {
  const [filter, setFilter] = useState('');
  const words = keywordsIn(filter);
  const dispatch = useAppDispatch();
  const authority = useAuthority();
  // As long as the authorities are not loaded, each permission asked for counts as missing.
  const isShown = (item: (typeof Entrypoints)[number]) => isOffered(item, permission => authority.data?.has(permission) ?? false);

  const stored = useAppSelector(selectOwnKeys);
  // Goes through the catalogue and not through the stored keys, so unknown or hidden keys drop out
  // and the result follows the catalogue's order: stored `Flaw`, `AlarmHistory` and `Wiring` leave
  // only `AlarmHistory`.
  const saved = Entrypoints.filter(item => stored?.includes(item.key) && isShown(item)).map(({ key }) => key);
  const own = useFavourites({ saved, save: keys => dispatch(ServicesActions.setMineServices(keys)), cap: CAP });
  // Follows the order of `own.keys`, and a key without an entrypoint yields an empty array, which
  // `flatMap` removes. The search narrows only these tiles; the counter uses `own.keys` and so
  // does not change while the user types.
  const ownItems = own.keys.flatMap(key => Entrypoints.find(item => item.key === key) ?? []).filter(item => matches(item, words));
  const groups = keepMembers(EntrypointGroups, 'entrypoints', item => isShown(item) && matches(item, words));

  return (
    <ScrollView className="flex-1" contentContainerClassName="gap-3 px-3 pb-3" keyboardShouldPersistTaps="handled">
      <SearchBar text={filter} onChange={setFilter} />
      <View className="rounded-lg bg-card p-3">
        <View className="h-8 flex-row items-center justify-between">
          <Text className="font-medium">
            常用功能
            {own.isEditing && <Text className="text-sm font-normal text-muted-foreground">{` ( ${own.keys.length}/${CAP} )`}</Text>}
          </Text>
          {/* Without the authorities the list shows none of the user's favourites, and saving would drop them. */}
          {authority.data && (
            <Button
              size="sm"
              variant="ghost"
              textClassName="text-primary"
              className="-me-3 h-8"
              onPress={own.isEditing ? own.finish : own.edit}
            >
              {own.isEditing ? '确认' : '编辑'}
            </Button>
          )}
        </View>
        {ownItems.length > 0 ? (
          <Tiles>
            {ownItems.map(item => (
              <EntrypointView key={item.key} item={item} disabled={own.isEditing} className="w-1/4" />
            ))}
          </Tiles>
        ) : (
          <Empty
            style={{ minHeight: 44 }}
            text={emptyTexts[own.isEditing ? 'editing' : saved.length > 0 ? 'noMatch' : 'none']}
            loading={authority.isLoading}
            error={authority.data ? undefined : authority.error}
            onRetry={authority.data || !authority.error ? undefined : () => void authority.refetch()}
          />
        )}
      </View>
      {groups.length > 0 && (
        <View testID="entrypoints" className="gap-3 rounded-lg bg-card p-3">
          {groups.map(({ key, name, entrypoints }) => (
            <View key={key}>
              <Text className="py-1 font-medium">{name}</Text>
              <Tiles>
                {entrypoints.map(item => {
                  // Without a change to offer for this key, the tile gets no badge. The tile
                  // itself is disabled while editing, so a press on it does not leave the page
                  // halfway through.
                  const change = own.changeOf(item.key);
                  return (
                    <EntrypointView
                      key={item.key}
                      item={item}
                      disabled={own.isEditing}
                      badge={change && <FavouriteBadge change={change} onPress={() => own.change(item.key)} />}
                      className="w-1/4"
                    />
                  );
                })}
              </Tiles>
            </View>
          ))}
        </View>
      )}
    </ScrollView>
  );
}

/**
 * The tiles are a quarter of the width each, so a row wraps after four.
 */
const Tiles = ({ children }: { children: ReactNode }) => <View className="flex-row flex-wrap">{children}</View>;

/**
 * The text lives in the parent, and the cancel button clears it through the same callback that
 * typing uses.
 */
function SearchBar({ text, onChange }: { text: string; onChange: (text: string) => void }) {
  return (
    <View className="mt-3 h-8 flex-row items-center rounded-full bg-card px-3">
      <LegacyIonicons name="md-search" size={18} color="#8C8C8C" />
      <Input styleless value={text} onChangeText={onChange} placeholder="输入名称过滤" className="mx-2 h-8 flex-1 p-0 text-sm" />
      <View className="h-4 w-px bg-border" />
      <Button size="sm" variant="ghost" textClassName="text-muted-foreground" className="-me-3 h-8" onPress={() => onChange('')}>
        取消
      </Button>
    </View>
  );
}
