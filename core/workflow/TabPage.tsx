import { memo } from 'react';

import { FormRows } from '~/core/fields/FormRows';
import { FormReadOnlyContext } from '~/core/form/ControlProvider';
import { SubmitButton } from '~/core/form/SubmitButton';
import { SafeAreaView } from '~/core/kit/SafeAreaView';
import { SafeInputScrollView } from '~/core/kit/SafeInputScrollView';

import type { PageProps, Tab } from './WorkflowKind';

interface TabPageProps<Values> extends PageProps {
  content: Tab<Values>['content'];
  foot: Tab<Values>['foot'];
  readOnly: boolean;
}

const isGroups = (content: unknown): content is readonly unknown[] => Array.isArray(content);

function Page<Values>({ content: Content, foot, readOnly, ...page }: TabPageProps<Values>) {
  return (
    <FormReadOnlyContext value={readOnly}>
      {isGroups(Content) ? (
        <SafeInputScrollView>
          {Content.map(({ title, rows }, at) => (
            <FormRows<Values> key={title ?? at} title={title} rows={rows} />
          ))}
        </SafeInputScrollView>
      ) : (
        <Content {...page} />
      )}
      {foot && page.mayAct && !readOnly && (
        <SafeAreaView>
          <SubmitButton {...foot} />
        </SafeAreaView>
      )}
    </FormReadOnlyContext>
  );
}

/** What a tab holds. A change of tabs draws none of them again. */
export const TabPage = memo(Page) as typeof Page;
