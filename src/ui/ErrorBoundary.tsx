import { Component, type ReactNode } from 'react';
import { ErrorScreen } from './ErrorScreen';

type ErrorBoundaryProps = {
  text: string;
  /** The text before the error in the log. */
  log: string;
  children: ReactNode;
};

/** Shows a message in place of its children when they fail to draw, while the rest of the screen stays. "Try Again" draws them again. */
export class ErrorBoundary extends Component<ErrorBoundaryProps, { failed: boolean }> {
  override state = { failed: false };
  static getDerivedStateFromError = () => ({ failed: true });

  override componentDidCatch(error: Error, info: object) {
    console.error(this.props.log, error, info);
  }

  override render() {
    const { text, children } = this.props;
    return this.state.failed ? <ErrorScreen text={text} onRetry={() => this.setState({ failed: false })} /> : children;
  }
}
