// Nothing has a size in tests, and a virtual list draws what fits. Import this before what draws the list.
jest.mock('@shopify/flash-list/dist/recyclerview/utils/measureLayout', () => {
  const box = (height: number) => () => ({ x: 0, y: 0, width: 400, height });
  return {
    ...jest.requireActual('@shopify/flash-list/dist/recyclerview/utils/measureLayout'),
    measureParentSize: box(900),
    measureFirstChildLayout: box(900),
    measureItemLayout: box(44),
  };
});

export {};
