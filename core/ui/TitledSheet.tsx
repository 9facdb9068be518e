import {
  BottomSheet,
  BottomSheetContent,
  BottomSheetHeader,
  BottomSheetTitle,
  BottomSheetTrigger,
  BottomSheetView,
  type BottomSheetContentProps,
  type BottomSheetProps,
} from './BottomSheet';
import type { PressableProps } from './Pressable';

interface TitledSheetProps extends Pick<BottomSheetProps, 'open' | 'onOpenChange'>, BottomSheetContentProps {
  title: string;
  trigger: PressableProps;
}

/** The usual sheet of a picker: opened by its trigger, and as high as its title and its children. */
export const TitledSheet = ({ open, onOpenChange, title, trigger, children, ...content }: TitledSheetProps) => (
  <BottomSheet open={open} onOpenChange={onOpenChange}>
    <BottomSheetTrigger {...trigger} />
    <BottomSheetContent {...content}>
      <BottomSheetView>
        <BottomSheetHeader>
          <BottomSheetTitle>{title}</BottomSheetTitle>
        </BottomSheetHeader>
        {children}
      </BottomSheetView>
    </BottomSheetContent>
  </BottomSheet>
);
