import { logException } from '@veltrane/host';
import { Component, type ErrorInfo, type ReactNode } from 'react';
import { ErrorScreen } from './error-screen';

interface ErrorBoundaryState {
	error: unknown;
	hasFailed: boolean;
}

/**
 * Stands in for the whole editor once something in it has failed for good: the post's text can still be
 * taken from there. The host hears of the failure.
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
