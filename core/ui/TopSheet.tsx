import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useLayer } from '~/core/device/back';

import { Dialog, DialogOverlay, DialogPortal, type DialogProps } from './Dialog';
import { Fade } from './Fade';

export interface TopSheetProps extends Omit<DialogProps, 'children'> {
  open: boolean;
  /** As high as its content, up to this share of the screen. */
  maxDynamicSizing?: `${number}%`;
  children?: ReactNode;
}

/** Drops from the top of the screen; its content is there only while it is open. */
export const TopSheet = ({ open, onOpenChange, ...panel }: TopSheetProps) => (
  <Dialog open={open} onOpenChange={onOpenChange}>
    <DialogPortal>
      <DialogOverlay />
      <Panel {...panel} onClose={() => onOpenChange?.(false)} />
    </DialogPortal>
  </Dialog>
);

function Panel({ maxDynamicSizing = '70%', children, onClose }: Partial<TopSheetProps> & { onClose: () => void }) {
  const { top } = useSafeAreaInsets();
  useLayer(true, onClose);
  return (
    <Fade drop={48} style={{ position: 'absolute', top: 0, left: 0, right: 0, maxHeight: maxDynamicSizing }}>
      <View role="dialog" aria-modal className="shrink overflow-hidden rounded-b-2xl bg-background" style={{ paddingTop: top }}>
        {children}
      </View>
    </Fade>
  );
}
