import { Modal, type ModalProps } from 'react-native';
import { PressWindow } from './Press';

/** A layer over the whole screen, such as for a sheet or a dialog. Nothing below it can be pressed while it is open. */
export const Window = ({ children, ...modal }: ModalProps) => (
  <Modal statusBarTranslucent {...modal}>
    <PressWindow>{children}</PressWindow>
  </Modal>
);
