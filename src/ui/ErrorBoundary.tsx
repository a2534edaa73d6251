import { Component, type ReactNode } from 'react';
import { ErrorScreen } from './ErrorScreen';

type ErrorBoundaryProps = {
  text: string;
  /** Stands before the failure in the log. */
  log: string;
  children: ReactNode;
};

/** Keeps a failure while drawing to the part of the screen that it happened in. "Try Again" draws that part anew. */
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
