import { range } from 'es-toolkit';
import { Fragment, use } from 'react';
import { Image, Text, View } from 'react-native';

import { FormReadOnlyContext } from '~/core/form/ControlProvider';
import { useFormInstance } from '~/core/form/Form';
import { useFieldValue } from '~/core/form/useFormValue';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';

import plus from '../img/add_blue.png';
import minus from '../img/ic_section_del.png';
import { ACCENT } from '../looks';
import type { RecordScheme, SectionScheme } from '../records';
import { addSegment, removeSegment } from './editing';
import { GroupHeading, SectionHeading } from './headings';
import { RecordRow } from './RecordRow';
import { concatSectionRecords, getSectionSegmentsFieldName, isSectionMultiple } from './scheme';

interface SectionProps {
  scheme: SectionScheme;
  /** False in the preview. An editor whose values are still on their way is locked by `FormReadOnlyContext` alone. */
  editable?: boolean;
}

/** A section as rows of a form, once for each of its segments. */
export function SubReportSection({ scheme, editable = true }: SectionProps) {
  const form = useFormInstance();
  const isLocked = use(FormReadOnlyContext);
  const count = useFieldValue<number | undefined>(getSectionSegmentsFieldName(scheme)) || 1;
  if (concatSectionRecords(scheme).length === 0) return null;
  return (
    <View style={!editable && styles.apart}>
      {editable ? (
        <SectionHeading name={scheme.name}>
          {isSectionMultiple(scheme) && !isLocked && (
            <TouchableView role="button" feedback="opacity" hitSlop={12} style={styles.add} onPress={() => addSegment(form, scheme)}>
              <Image source={plus} style={styles.icon} />
              <Text style={styles.addText}>新增</Text>
            </TouchableView>
          )}
        </SectionHeading>
      ) : (
        scheme.id === 'tzxx' && <SectionHeading name={scheme.name.replace('台账', '基本')} onWhite />
      )}
      {range(count).map(at => (
        <SectionSegment key={at} scheme={scheme} editable={editable} index={count > 1 ? at : undefined} />
      ))}
    </View>
  );
}

/** The preview has them in the cable's table. */
const isPhaseResult = ({ sylx, syxlx, tagmc }: RecordScheme) => sylx === 'dldl' && syxlx === 'syxlx_syjl' && tagmc.includes('相结果');

function SectionSegment({ scheme, editable, index }: SectionProps & { index?: number }) {
  const form = useFormInstance();
  const isLocked = use(FormReadOnlyContext);
  const { name: sectionName, children: groups } = scheme;
  return (
    <View style={Boolean(index) && styles.apart}>
      {groups.map(({ name, models }, at) => (
        <Fragment key={at}>
          {models.length > 0 && (groups.length > 1 || name !== sectionName) && <GroupHeading name={name} />}
          {models
            .filter(record => editable || !isPhaseResult(record))
            .map(record => (
              <RecordRow key={record.uuid} scheme={record} index={index} repeats={isSectionMultiple(scheme)} />
            ))}
        </Fragment>
      ))}
      {index !== undefined && !isLocked && (
        <TouchableView
          role="button"
          aria-label={`删除第${index + 1}组`}
          feedback="opacity"
          style={styles.remove}
          onPress={() => removeSegment(form, scheme, index)}
        >
          <Image source={minus} style={styles.icon} />
        </TouchableView>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  apart: { marginTop: 8 },
  add: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  addText: { fontSize: 14, color: ACCENT },
  icon: { width: 18, height: 18 },
  remove: { position: 'absolute', top: 0, right: 3, padding: 13 },
});
