import { render, screen } from '@testing-library/react-native';
import { type ComponentType, useLayoutEffect } from 'react';
import { Text, View } from 'react-native';

import { late } from './late';

const Chart = () => <Text>chart</Text>;

test('one that is drawn just before the code comes for another does not wait for ever', async () => {
  // Answers within the very call that lets it, which no promise can.
  let arrive = () => {};
  const load = jest.fn(() => Promise.resolve<{ default: ComponentType }>({ default: Chart }));
  const held = new Promise<{ default: ComponentType }>(() => {});
  jest.spyOn(held, 'then').mockImplementation(take => {
    arrive = () => take?.({ default: Chart });
    return new Promise(() => {});
  });
  const Late = late(load.mockReturnValueOnce(held), <Text>waiting</Text>);
  function Second() {
    useLayoutEffect(() => arrive(), []);
    return <Late />;
  }

  render(<Late />, { wrapper: View });
  screen.rerender(<Second />);

  expect(await screen.findByText('chart')).toBeTruthy();
});
