import { useQuery } from '@tanstack/react-query';
import type { ComponentType } from 'react';

import { createFormRows, type RowOf } from '~/core/form/createFormRows';
import { cn } from '~/core/ui/cn';
import { ChoiceField, ItemField, skin, type FieldProps } from '~/core/ui/FormRows';
import { Text } from '~/core/ui/Text';

import { queryDictCodes } from '../queries';
import { DepartmentField, PeopleField } from './organizationFields';
import { AttachmentsField, PhotosField } from './photoFields';
import { ReviewersField } from './ReviewersField';
import { DevicesField, StationField } from './stationFields';

/** A code of one of the server's dictionaries. */
function CodeField({ codeType, ...props }: FieldProps & { codeType: string }) {
  const codes = useQuery(queryDictCodes(codeType));
  const options = codes.data?.map(({ value, name }) => ({ value, label: name }));
  return <ChoiceField {...props} options={options} query={codes} emptyText={`无${props.label ?? '数据'}`} />;
}

/** How a family writes that an acceptance has passed, and that it has not. */
export type VerifyResult = Record<'resolve' | 'reject', string>;

function ResultField({ codes, field, ...props }: FieldProps & { codes: VerifyResult }) {
  const texts = { [codes.resolve]: '通过', [codes.reject]: '不通过' };
  const textOf = (value: unknown) => texts[String(value)];
  return (
    <ItemField {...props} field={{ textOf, ...field }}>
      {({ input: { value } }) => <Text className={cn(value === codes.reject && 'text-destructive')}>{textOf(value)}</Text>}
    </ItemField>
  );
}

const OwnField = ({ Field, ...props }: FieldProps & { Field: ComponentType<FieldProps> }) => <Field {...props} />;

const fields = {
  ...skin.fields,
  code: CodeField,
  station: StationField,
  devices: DevicesField,
  people: PeopleField,
  department: DepartmentField,
  reviewers: ReviewersField,
  photos: PhotosField,
  attachments: AttachmentsField,
  result: ResultField,
  own: OwnField,
};

export interface Section<Values> {
  title?: string;
  rows: readonly RowOf<typeof fields, Values>[];
}

/** The rows of a new form, with the controls that work orders need besides. */
export const OrderRows = createFormRows({ ...skin, fields });
