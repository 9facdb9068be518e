import { View } from 'react-native';

import { Accordion, AccordionContent, AccordionDivider, AccordionItem, AccordionTrigger } from '~/core/ui/Accordion';
import { Text } from '~/core/ui/Text';

import { renderRMB } from '../renderRMB';
import type { Report } from './rows';
import { SettlementDataTable } from './SettlementDataTable';

interface MeteringPointSettlementViewProps {
  report: Report;
  /** The first statement whose title contains it starts open. */
  prefer?: string;
}

/** Statements go by their position, since their numbers may be missing or the same. */
export function MeteringPointSettlementView({ report, prefer }: MeteringPointSettlementViewProps) {
  const statements = report.settlementList ?? [];
  return (
    <Accordion defaultValue={prefer ? String(statements.findIndex(({ typeName }) => typeName?.includes(prefer))) : undefined}>
      {statements.map((statement, at) => (
        <AccordionItem key={at} value={String(at)} last={at === statements.length - 1}>
          <AccordionTrigger>
            <View className="flex-1">
              <Text>{statement.typeName}</Text>
              {statement.agent && <Text className="text-xs text-muted-foreground">{statement.agent.orgName}</Text>}
            </View>
            <Text className="text-lg font-semibold text-primary">{renderRMB(statement.settlementDetailDataList?.[0]?.outFeeTotal)}</Text>
          </AccordionTrigger>
          <AccordionContent>
            <AccordionDivider />
            <SettlementDataTable statement={statement} />
          </AccordionContent>
        </AccordionItem>
      ))}
    </Accordion>
  );
}
