import { useState } from 'react';
import { call as run } from 'typed-redux-saga';

import { call } from '~/core/api/call';
import { searchDevice } from '~/core/equipment/endpoints';
import { AuthSelector } from '~/core/login/auth';
import { useNavigation } from '~/core/navigation/navigation';
import { useRemoteSearch } from '~/core/pick/useRemoteSearch';
import { useAppStore } from '~/core/store/hooks';
import { useSagaTask } from '~/core/store/tasks';
import { useFunc } from '~/core/tools/reactHooks';
import { getNewsList } from '~/services/news/endpoints';
import { NewsChannel } from '~/services/news/queries';
import { ServicesSelector } from '~/services/registry/ServicesSelector';
import { useCallModule } from '~/services/registry/useCallModule';

import { searchArticles } from './endpoints';
import { findServices } from './findServices';

export type Section = '功能' | '设备' | '新闻' | '政策';

export interface SearchResultEntry {
  section: Section;
  key: string;
  name: string;
  /** Where the searched text stands in the name, if it does. */
  matched?: readonly [start: number, end: number];
  onPress: () => void;
}

const TYPING_PAUSE = 500;
const MOST_DEVICES = 10;

/** The server mixes the channels; each has a section of its own, in this order. */
const channels = [
  { channel: NewsChannel.news, section: '新闻' },
  { channel: NewsChannel.policy, section: '政策' },
] as const;

function matchIn(name: string, text: string) {
  const start = name.indexOf(text);
  return start < 0 ? undefined : ([start, start + text.length] as const);
}

/** Looks for services as one types, and for devices, news and policies at each pause. */
export function useHomeSearch() {
  const { getState } = useAppStore();
  const navigation = useNavigation();
  const callModule = useCallModule();
  const lookUp = useSagaTask();
  const [searchText, setSearchText] = useState('');
  /** None before the first search, and after the text is gone. */
  const [services, setServices] = useState<readonly SearchResultEntry[]>();

  function* openArticle(contentId: string) {
    const [article] = yield* run(() => call(getNewsList, { contentId }));
    if (article && navigation.isFocused())
      navigation.navigate('CommonWebpage', { title: article.stitle, source: { uri: article.mobileUrl } });
  }

  const openDevice = (id: string | number, className?: string | null) => {
    const entityId = Number.parseInt(String(id), 10);
    if (Number.isFinite(entityId)) navigation.navigate('ModelEntityTopTab', { entityId, className });
  };

  const [searchRemotely, others, isSearching, failed] = useRemoteSearch<SearchResultEntry>(function* (text, show) {
    const userName = AuthSelector.user(getState())?.userNo ?? '';
    const devices = yield* run(() => call(searchDevice, { searchName: text, userName, topSize: MOST_DEVICES }));
    const articles = yield* run(() => call(searchArticles, text));
    show([
      ...devices.map(({ id, name, className }) => ({
        section: '设备' as const,
        key: `device-${className}-${id}`,
        name,
        matched: matchIn(name, text),
        onPress: () => openDevice(id, className),
      })),
      ...channels.flatMap(({ channel, section }) =>
        (articles ?? [])
          .filter(({ type }) => type === channel)
          .map(({ id, name }) => ({
            section,
            key: `article-${id}`,
            name,
            matched: matchIn(name, text),
            onPress: () => void lookUp.run(openArticle, id),
          })),
      ),
    ]);
  }, TYPING_PAUSE);

  /** A submitted text waits for no pause. */
  const search = useFunc((text: string, isSubmitted = false) => {
    setSearchText(text);
    const state = getState();
    const modules = [
      ...ServicesSelector.availableModuleTree(state).map(({ module }) => module),
      ...ServicesSelector.availableServiceList(state),
    ];
    setServices(
      text
        ? findServices(text, modules).map(({ module, name }) => ({
            section: '功能',
            key: module.key,
            name,
            matched: matchIn(name, text),
            onPress: () => callModule(module),
          }))
        : undefined,
    );
    searchRemotely(text, isSubmitted);
  });

  return { search, searchText, services, others, isSearching, failed };
}
