import { Modal, type ModalProps } from 'react-native';
import { PressWindow } from './Press';

/** Rises over the screen. What lies below can't be pressed as long as it is open. */
export const Window = ({ children, ...modal }: ModalProps) => (
  <Modal statusBarTranslucent {...modal}>
    <PressWindow>{children}</PressWindow>
  </Modal>
);
