import { sceneChanged } from '~/core/device/secondTap';
import { getPrettyErrorMessage } from '~/core/errors/errorWording';
import { ActionSheetCompat } from '~/core/ui/ActionSheetHost';

interface Choice<Item> {
  /** What loads them, where they may not be there yet: the sheet opens at once, and waits, fails and tries again by itself. */
  data: readonly Item[] | (() => Promise<readonly Item[]>);
  titleOf: (item: Item) => string;
  onPicked: (item: Item) => void;
}

function showItems<Item>(items: readonly Item[], { titleOf, onPicked }: Choice<Item>) {
  const options = [...items.map(titleOf), '取消'];
  ActionSheetCompat.showActionSheetWithOptions({ options, cancelButtonIndex: items.length }, at => {
    const item = items[at];
    if (item) onPicked(item);
  });
}

/** Lets the user pick from an action sheet: for a panel, which the screen of a pick list would close. */
export async function pickFromSheet<Item>(choice: Choice<Item>) {
  const { data } = choice;
  if (typeof data !== 'function') return showItems(data, choice);
  let isOpen = true;
  ActionSheetCompat.showActionSheetWithOptions({ message: '加载中...', options: ['取消'], cancelButtonIndex: 0 }, () => (isOpen = false));
  try {
    const items = await data();
    if (isOpen) showItems(items, choice);
  } catch (error) {
    const failed = { message: getPrettyErrorMessage(error), options: ['重试', '取消'], cancelButtonIndex: 1 };
    const tryAgain = () => {
      // What loads comes under the finger that has tried again.
      sceneChanged();
      void pickFromSheet(choice);
    };
    if (isOpen) ActionSheetCompat.showActionSheetWithOptions(failed, at => at === 0 && tryAgain());
  }
}
