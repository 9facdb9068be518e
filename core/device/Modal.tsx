import { Modal as SystemModal, type ModalProps } from 'react-native';

import { useShownLayer } from './secondTap';

/** The system's window above all screens. */
export function Modal(props: ModalProps) {
  useShownLayer(props.visible);
  return <SystemModal {...props} />;
}
