import { Component, type ComponentType, type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { logError } from '@/core/log';
import type { Theme } from '@/core/theme';
import { BusyButton } from '@/ui/busy_button';
import { useStyled } from '@/ui/use_styled';

interface ErrorBoundaryProps {
  /** in place of children that failed; nothing when absent */
  fallback?: (retry: () => void) => ReactNode;
  children?: ReactNode;
}

/** Reports a failure while drawing, and keeps it from taking down what stands beside it. */
export class ErrorBoundary extends Component<ErrorBoundaryProps, { hasFailed: boolean }> {
  state = { hasFailed: false };
  static getDerivedStateFromError = () => ({ hasFailed: true });

  componentDidCatch(error: unknown) {
    logError('render', error);
  }

  render() {
    const { fallback, children } = this.props;
    if (!this.state.hasFailed) return children;
    return fallback?.(() => this.setState({ hasFailed: false })) ?? null;
  }
}

function FailedScreen({ retry }: { retry: () => void }) {
  const styles = useStyled(makeStyles);
  return (
    <View role="alert" style={styles.notice}>
      <Text style={styles.text}>This screen couldn’t be shown.</Text>
      <BusyButton appearance="outline" onPress={retry}>
        Try again
      </BusyButton>
    </View>
  );
}

export const showFailedScreen = (retry: () => void) => <FailedScreen retry={retry} />;

/** Puts an error boundary of its own around the component. */
export function withErrorProvider<Props extends object>(
  Wrapped: ComponentType<Props>,
  fallback?: ErrorBoundaryProps['fallback'],
): ComponentType<Props> {
  return function WithErrorBoundary(props) {
    return (
      <ErrorBoundary fallback={fallback}>
        <Wrapped {...props} />
      </ErrorBoundary>
    );
  };
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    notice: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 16 },
    text: { fontSize: 16, color: theme['text-basic-color'] },
  });
