import { Text, View } from 'react-native';

import { useClosingForm } from '~/core/form/useClosingForm';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { wrapStackNavigation, type LegacyNavigation } from '~/core/navigation/navigation';
import { withHandedParams } from '~/core/navigation/withHandedParams';

import { CommonBooleanValue } from '../parts/CommonBooleanValue';
import { FormPage } from '../parts/FormPage';

/** The pieces of a sentence, of which some stand out. */
export type Question = readonly (string | { important?: string | null })[];

export interface ConfirmParams {
  title: string;
  text: Question;
  onConfirm: (answer: string) => Promise<unknown>;
}

function Confirm({ title, text, onConfirm }: ConfirmParams) {
  const styles = useThemedStyles(questionStyles, []);
  // A customer who does not agree leaves the request unanswered.
  const form = useClosingForm({ save: () => onConfirm(CommonBooleanValue.true), subject: title });
  return (
    <View style={styles.page}>
      <FormPage form={form} foot={{ title: '确认', operation: '提交' }}>
        <Text style={styles.question}>
          {text.map((piece, at) =>
            typeof piece === 'string' ? (
              piece
            ) : (
              <Text key={at} style={styles.important}>
                {piece.important}
              </Text>
            ),
          )}
        </Text>
      </FormPage>
    </View>
  );
}

Confirm.navigationOptions = ({ navigation }: { navigation: LegacyNavigation }) => ({ title: navigation.getParam('title', '') });

/** Asks the customer to agree to a salesman's request. */
export const ComRecordUserConfirm = wrapStackNavigation(withHandedParams(Confirm));

const questionStyles = styleFactory(theme => ({
  page: { flex: 1, backgroundColor: theme.fill_base },
  question: { padding: theme.h_spacing_lg, fontSize: theme.font_size_heading, lineHeight: 30, color: theme.color_text_base },
  important: { color: theme.brand_important },
}));
