import { useEffect, useRef, useState } from 'react';
import { ScrollView, useWindowDimensions } from 'react-native';

import { Button } from './Button';
import { Dialog, DialogContent, DialogDescription, DialogFooter, DialogHeader, DialogTitle } from './Dialog';

export interface ActionSheetRequest {
  title?: string;
  message?: string;
  options: string[];
  /** The option that cancels, drawn apart. Without one a dismissed sheet answers nothing. */
  cancelButtonIndex?: number;
  destructiveButtonIndex?: number | number[];
}

interface Shown extends ActionSheetRequest {
  callback: (index: number) => void;
}

let show: ((request: Shown) => void) | undefined;

export const ActionSheetCompat = {
  /** Asks for one of a few labelled actions; `callback` gets its index in `options`. */
  showActionSheetWithOptions(request: ActionSheetRequest, callback: (index: number) => void) {
    if (!show) throw new Error('ImperativeActionSheetRef not setup');
    show({ ...request, callback });
  },
};

/** Draws what `ActionSheetCompat` is asked for; mounted once, above the screens. */
export function ActionSheetHost() {
  const [shown, setShown] = useState<Shown>();
  const waiting = useRef<Shown>(undefined);
  const { height } = useWindowDimensions();

  useEffect(() => {
    show = request => {
      const replaced = waiting.current;
      waiting.current = request;
      setShown(request);
      answer(replaced, replaced?.cancelButtonIndex);
    };
    return () => {
      show = undefined;
    };
  }, []);

  const close = (index: number | undefined) => {
    const closed = waiting.current;
    waiting.current = undefined;
    setShown(undefined);
    answer(closed, index);
  };

  const { title, message, options = [], cancelButtonIndex, destructiveButtonIndex } = shown ?? {};
  const destructive = [destructiveButtonIndex].flat();
  return (
    <Dialog open={shown !== undefined} onOpenChange={() => close(cancelButtonIndex)}>
      <DialogContent className="mx-10">
        {(title || message) && (
          <DialogHeader>
            {title && <DialogTitle>{title}</DialogTitle>}
            {message && <DialogDescription>{message}</DialogDescription>}
          </DialogHeader>
        )}
        <ScrollView className="-mx-3" style={{ flexGrow: 0, maxHeight: height * 0.7 }} contentContainerClassName="gap-1">
          {options.map(
            (option, index) =>
              index !== cancelButtonIndex && (
                <Button
                  key={index}
                  variant={destructive.includes(index) ? 'destructive' : 'ghost'}
                  className="h-auto min-h-11 justify-start px-3 py-2"
                  textProps={{ numberOfLines: 0 }}
                  onPress={() => close(index)}
                >
                  {option}
                </Button>
              ),
          )}
        </ScrollView>
        {cancelButtonIndex !== undefined && (
          <DialogFooter>
            <Button variant="ghost" onPress={() => close(cancelButtonIndex)}>
              {options[cancelButtonIndex]}
            </Button>
          </DialogFooter>
        )}
      </DialogContent>
    </Dialog>
  );
}

const answer = (request: Shown | undefined, index: number | undefined) => {
  if (index !== undefined) request?.callback(index);
};
