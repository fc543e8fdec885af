import { logException } from '@veltrane/host';
import { Component, type ErrorInfo, type ReactNode } from 'react';
import { ErrorScreen } from './error-screen';

interface ErrorBoundaryState {
	error: unknown;
	hasFailed: boolean;
}

/**
 * Replaces the whole editor by an error screen after an error that nothing else has caught. The user can
 * still copy the post's text there. The error is reported to the host.
 */
export class ErrorBoundary extends Component<{ children?: ReactNode }, ErrorBoundaryState> {
	override state: ErrorBoundaryState = { error: null, hasFailed: false };

	static getDerivedStateFromError(error: unknown): ErrorBoundaryState {
		return { error, hasFailed: true };
	}

	override componentDidCatch(error: unknown, { componentStack }: ErrorInfo): void {
		logException(error, {
			context: { component_stack: componentStack },
			isHandled: true,
			handledBy: 'Editor-level Error Boundary',
		});
	}

	override render(): ReactNode {
		const { error, hasFailed } = this.state;
		return hasFailed ? <ErrorScreen error={error} /> : this.props.children;
	}
}
