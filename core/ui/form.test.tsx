import { act, fireEvent, render, screen, userEvent, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { createFormControl, type RegisterOptions } from 'react-hook-form';

import { Form } from './Form';
import { FormControlProvider } from './FormControlProvider';
import { FormField, useFormField } from './FormField';
import { FormControl, FormItem, FormLabel } from './FormItem';
import { FormMessage, FormRootMessage } from './FormMessage';
import { FormInput, FormPicker } from './FormValue';

type Rules = Omit<RegisterOptions<{ name: string }, 'name'>, 'valueAsNumber' | 'valueAsDate' | 'setValueAs' | 'disabled'>;

const makeForm = (name = '') => createFormControl({ defaultValues: { name } });

const Row = ({ rules, placeholder }: { rules?: Rules; placeholder?: string }) => (
  <FormField<{ name: string }, 'name'>
    name="name"
    rules={rules}
    render={({ field }) => (
      <FormItem label="名称">
        <FormControl focusable>
          <FormInput {...field} placeholder={placeholder} />
        </FormControl>
        <FormMessage />
      </FormItem>
    )}
  />
);

const show = (form: ReturnType<typeof makeForm>, children: ReactNode) => render(<Form {...form}>{children}</Form>);

const send = (form: ReturnType<typeof makeForm>, done = jest.fn()) => act(() => form.handleSubmit(done)());

test.each<[string, Rules, string]>([
  ['', { required: true }, '此项必填'],
  ['', { required: '请填写名称' }, '请填写名称'],
  ['一二三四五', { maxLength: 4 }, '长度不能超过 4 个字符'],
  ['一', { minLength: { value: 2, message: '' } }, '长度不能少于 2 个字符'],
  ['9', { max: 8 }, '不能大于 8'],
  ['1', { min: '2' }, '不能小于 2'],
  ['x', { pattern: /\d/ }, '格式不正确'],
  ['x', { validate: () => false }, '请检查此项'],
])('%s with %j says %s', async (value, rules, message) => {
  const form = makeForm(value);
  show(form, <Row rules={rules} />);
  await send(form);
  expect(await screen.findByText(message)).toBeTruthy();
});

test('the placeholder marks a required field, and is gone when the form is only shown', () => {
  const form = makeForm();
  const rules = { required: true };
  const { rerender } = show(form, <Row rules={rules} placeholder="请输入" />);
  expect(screen.getByPlaceholderText('请输入（必填）')).toBeTruthy();
  rerender(
    <Form {...form}>
      <Row rules={rules} />
    </Form>,
  );
  expect(screen.getByPlaceholderText('必填')).toBeTruthy();
  rerender(
    <Form {...form}>
      <FormControlProvider readOnly>
        <Row rules={rules} />
      </FormControlProvider>
    </Form>,
  );
  expect(screen.queryByPlaceholderText('必填')).toBeNull();
});

test('one form shows, locks and frees its rows, also while it is open', async () => {
  const form = makeForm('');
  const open = jest.fn();
  const rows = (state: object, inner: object = {}) => (
    <Form {...form}>
      <FormControlProvider {...state}>
        <FormControlProvider {...inner}>
          <Row rules={{ required: true }} />
          <FormItem label="天气" pressable onPress={open} testID="weather">
            <FormPicker />
          </FormItem>
        </FormControlProvider>
      </FormControlProvider>
    </Form>
  );
  const { rerender } = render(rows({}));
  const done = jest.fn();
  const canOpen = async () => {
    open.mockClear();
    await userEvent.press(screen.getByTestId('weather'));
    return open.mock.calls.length === 1;
  };
  await send(form, done);
  expect(done).not.toHaveBeenCalled();
  expect(await canOpen()).toBe(true);

  rerender(rows({ readOnly: true, disableRules: true }));
  expect(await canOpen()).toBe(false);
  await send(form, done);
  expect(done).toHaveBeenCalledTimes(1);

  rerender(rows({ readOnly: true, disabled: true }, { readOnly: false, disabled: false }));
  expect(await canOpen()).toBe(true);
  rerender(rows({ readOnly: true, disabled: true }, { root: true }));
  expect(await canOpen()).toBe(true);
  rerender(rows({ disabled: true }, {}));
  expect(await canOpen()).toBe(false);
});

test('a field takes what is typed, a cleared text, and a value set from outside the components', async () => {
  const form = makeForm('王明');
  show(form, <Row />);
  fireEvent.changeText(screen.getByDisplayValue('王明'), '王明明');
  expect(form.getValues('name')).toBe('王明明');
  fireEvent.press(screen.getByLabelText('清除'));
  expect(form.getValues('name')).toBe('');
  act(() => form.setValue('name', '李雷'));
  expect(screen.getByDisplayValue('李雷')).toBeTruthy();
  act(() => form.reset({}));
  expect(screen.queryByDisplayValue('李雷')).toBeNull();
});

test('one keystroke draws one field', () => {
  const form = createFormControl({ defaultValues: { a: '', b: '' } });
  const draws = { a: 0, b: 0 };
  render(
    <>
      {(['a', 'b'] as const).map(name => (
        <FormField
          key={name}
          control={form.control}
          name={name}
          render={({ field }) => {
            draws[name] += 1;
            return <FormInput {...field} testID={name} />;
          }}
        />
      ))}
    </>,
  );
  fireEvent.changeText(screen.getByTestId('a'), '1');
  const before = { ...draws };
  fireEvent.changeText(screen.getByTestId('a'), '12');
  expect(draws).toEqual({ a: before.a + 1, b: before.b });
});

test('the error of the whole form shows until the next try', async () => {
  const form = makeForm('a');
  show(form, <FormRootMessage />);
  act(() => form.setError('root', { message: '保存失败' }));
  expect(screen.getByText('保存失败')).toBeTruthy();
  await send(form);
  // A count: printing the element for a first, failed look uses up the wait on a busy machine.
  await waitFor(() => expect(screen.queryAllByText('保存失败').length).toBe(0));
});

test('parts outside their row or field say so', () => {
  const log = jest.spyOn(console, 'error').mockImplementation(() => {});
  const Strict = () => {
    useFormField(true);
    return null;
  };
  expect(() => render(<Strict />)).toThrow('useFormField should be used within <FormField>');
  expect(() => render(<FormLabel>名称</FormLabel>)).toThrow('useFormItem should be used within <FormItem>');
  log.mockRestore();
});
