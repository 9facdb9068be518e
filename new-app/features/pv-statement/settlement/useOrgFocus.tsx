import { createContext, useLayoutEffect } from 'react';

import { ChoiceSheet } from '~/core/ui/ChoiceSheet';
import { HeaderButton } from '~/core/ui/HeaderButton';
import { SearchIcon } from '~/core/ui/icons';
import { useChoiceQuery, type ChoiceQuery } from '~/core/ui/NoChoices';
import { SvgIcon } from '~/core/ui/SvgIcon';

export interface NamedOrg {
  orgNo: string;
  orgName: string;
}

/** The station to which an operator has narrowed both tabs. */
export const FocusedOrgContext = createContext<string | undefined>(undefined);

interface OrgFocusProps {
  /** Of the stack's screen that has the header. */
  navigation: { setOptions(options: object): void } | undefined;
  orgs: readonly NamedOrg[] | undefined;
  /** Loads them, where nothing else on the screen tells that it has failed. */
  query?: ChoiceQuery;
  filterable?: boolean;
  value: NamedOrg | undefined;
  onChange: (org: NamedOrg | undefined) => void;
}

/** Puts a search button into the header, which picks one organisation or all; the title names the pick. */
export function useOrgFocus({ navigation, orgs, query: given, filterable, value, onChange }: OrgFocusProps) {
  const query = useChoiceQuery(given);
  useLayoutEffect(() => {
    const headerRight = () => (
      <ChoiceSheet
        asChild
        title="选择站点"
        offersAll="default"
        filterable={filterable}
        query={query}
        options={orgs?.map(({ orgNo, orgName }) => ({ value: orgNo, label: orgName }))}
        value={value?.orgNo}
        onChange={picked => onChange(orgs?.find(({ orgNo }) => orgNo === picked))}
      >
        <HeaderButton aria-label="选择站点">
          <SvgIcon as={SearchIcon} className="size-5" />
        </HeaderButton>
      </ChoiceSheet>
    );
    navigation?.setOptions({ title: value?.orgName ?? '结算单', headerRight });
  }, [navigation, orgs, query, filterable, value, onChange]);
}
