import { FormRows, type Row } from '~/core/fields/FormRows';
import { createForm } from '~/core/form/createForm';
import { Form } from '~/core/form/Form';
import { SafeInputScrollView } from '~/core/kit/SafeInputScrollView';

/** The names of the rows drawn, in their order; the bench reads and empties it. */
const drawn: string[] = ((globalThis as { drawnRows?: string[] }).drawnRows = []);

const rows = Array.from({ length: 60 }, (_, at): Row => {
  const name = `rows[${at}].text`;
  const format = (value: unknown) => {
    drawn.push(name);
    return value;
  };
  return { name, label: `第 ${at + 1} 行`, field: { format }, rules: { range: [0, 20] }, readOnlyWhen: ({ isDone }) => isDone };
});
const form = createForm({ initialValues: { rows: rows.map(({ label }) => ({ text: label })) } });

export default () => (
  <Form form={form}>
    <SafeInputScrollView>
      <FormRows rows={rows} />
    </SafeInputScrollView>
  </Form>
);
