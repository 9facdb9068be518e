/*
 * Shares one open state, through a context, between a dialog's trigger, backdrop, panel and close
 * button. The trigger sets it to true, which lets the portal put backdrop and panel into the layer
 * above the screen; a press on the backdrop, the close button or the panel's layer handler sets it
 * to false. The confirming footer stands apart from this and leaves the state to its owner.
 */
import { createContext, use, useMemo, type ReactNode } from 'react';
import { KeyboardAvoidingView, View, type ViewProps } from 'react-native';

import { useLayer } from '~/core/device/back';
import { carryContext, Overlay } from '~/core/state/Overlay';
import { useValueProp } from '~/core/state/useValueProp';

import { Button, type ButtonProps } from './Button';
import { cn } from './cn';
import { composeEventHandlers } from './composeEventHandlers';
import { Fade } from './Fade';
import { Pressable, type PressableProps } from './Pressable';
import { styledText, styledView } from './styled';

/**
 * The default lets a part stand outside a Dialog without failing: it reads as closed, and opening
 * does nothing.
 */
const DialogContext = carryContext(createContext({ open: false, setOpen: (_open: boolean) => {} }));

export interface DialogProps {
  open?: boolean;
  defaultOpen?: boolean;
  onOpenChange?: (open: boolean) => void;
  children?: ReactNode;
}

/** Asks something before the screen goes on. Open as its owner says, or left to its trigger. */
export function Dialog({ open: given, defaultOpen = false, onOpenChange, children }: DialogProps) {
  const [open, setOpen] = useValueProp(given, defaultOpen, onOpenChange);
  // The memo hands out the same object until `open` or `setOpen` changes, so another render of the
  // owner does not by itself make the context's readers render again.
  return <DialogContext value={useMemo(() => ({ open, setOpen }), [open, setOpen])}>{children}</DialogContext>;
}

/**
 * `onPress` is taken out of the props and composed with the opening; spread with the others it
 * would simply be overwritten.
 */
export function DialogTrigger({ onPress, ...props }: PressableProps) {
  const { setOpen } = use(DialogContext);
  return <Pressable {...props} onPress={composeEventHandlers(onPress, () => setOpen(true))} />;
}

/** The layer above the screen, there only while the dialog is open. */
export const DialogPortal = ({ children }: { children: ReactNode }) => use(DialogContext).open && <Overlay>{children}</Overlay>;

/**
 * Neither focusable nor accessible, as it only catches presses beside the panel; DialogClose is
 * the part for a button that closes.
 */
export function DialogOverlay({ className, onPress, ...props }: PressableProps) {
  const { setOpen } = use(DialogContext);
  return (
    <Fade style={{ position: 'absolute', inset: 0 }}>
      <Pressable
        accessible={false}
        focusable={false}
        className={cn('flex-1 bg-black/50 web:cursor-auto', className)}
        onPress={composeEventHandlers(onPress, () => setOpen(false))}
        {...props}
      />
    </Fade>
  );
}

/**
 * The backdrop comes first, so that the panel lies above it and gets the touches within its own
 * bounds.
 */
export const DialogContent = (props: ViewProps) => (
  <DialogPortal>
    <DialogOverlay />
    <DialogPanel {...props} />
  </DialogPortal>
);

/**
 * A component of its own, because the portal mounts it only while the dialog is open. The layer
 * can therefore be registered with a constant `true`, and goes when the panel unmounts.
 */
function DialogPanel({ className, ...props }: ViewProps) {
  const { setOpen } = use(DialogContext);
  useLayer(true, () => setOpen(false));
  // Both wrappers cover much more than the panel. With `box-none` they take no touches themselves,
  // so a press beside the panel still reaches the backdrop.
  return (
    <KeyboardAvoidingView behavior="padding" pointerEvents="box-none" className="absolute inset-0 items-center">
      <View pointerEvents="box-none" className="w-full max-w-lg flex-1 justify-center py-6">
        <View
          role="dialog"
          aria-modal
          className={cn('mx-6 max-h-full gap-4 rounded-lg bg-background p-5 shadow-lg', className)}
          {...props}
        />
      </View>
    </KeyboardAvoidingView>
  );
}

export const DialogHeader = styledView('gap-1.5');

export const DialogTitle = styledText('text-lg font-semibold', { role: 'heading' });

export const DialogDescription = styledText('text-sm text-muted-foreground');

export const DialogFooter = styledView('flex-row justify-end gap-2');

export function DialogClose({ onPress, ...props }: PressableProps) {
  const { setOpen } = use(DialogContext);
  return <Pressable {...props} onPress={composeEventHandlers(onPress, () => setOpen(false))} />;
}

export interface DialogBinaryConfirmFooterProps extends ViewProps {
  negativeText?: string;
  positiveText?: string;
  onNegativePress?: () => void;
  onPositivePress?: () => void;
  /**
   * Styles the confirming button only; the other one is always `ghost`.
   */
  variant?: ButtonProps['variant'];
  /** Both buttons are off while what was confirmed runs. */
  pending?: boolean;
}

/** Only calls its handlers: the owner closes the dialog when all is done. */
export const DialogBinaryConfirmFooter = ({
  negativeText = '取消',
  positiveText = '确定',
  onNegativePress,
  onPositivePress,
  variant,
  pending,
  ...props
}: DialogBinaryConfirmFooterProps) => (
  <DialogFooter {...props}>
    <Button variant="ghost" disabled={pending} onPress={onNegativePress}>
      {negativeText}
    </Button>
    <Button variant={variant} pending={pending} disabled={pending} onPress={onPositivePress}>
      {positiveText}
    </Button>
  </DialogFooter>
);

export {
  Dialog as Root,
  DialogTrigger as Trigger,
  DialogPortal as Portal,
  DialogOverlay as Overlay,
  DialogContent as Content,
  DialogHeader as Header,
  DialogTitle as Title,
  DialogDescription as Description,
  DialogFooter as Footer,
  DialogClose as Close,
  DialogBinaryConfirmFooter as BinaryConfirmFooter,
};
