import { Modal as SystemModal, type ModalProps } from 'react-native';

import { useAsDialog } from './back';
import { useSceneChange } from './secondTap';

/** The system's window above all screens. */
export function Modal(props: ModalProps) {
  useSceneChange(props.visible);
  useAsDialog(Boolean(props.visible));
  return <SystemModal {...props} />;
}
