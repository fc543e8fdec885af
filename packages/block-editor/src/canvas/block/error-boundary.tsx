import { logException } from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { Component, type ErrorInfo, type ReactNode } from 'react';
import { Warning } from '../../edit-context';

interface BlockErrorBoundaryProps {
	block: { name: string; clientId?: string };
	fallback: ReactNode;
	children?: ReactNode;
}

interface BlockErrorBoundaryState {
	clientId?: string;
	hasError: boolean;
}

/**
 * Catches errors of a single block's view, so that the other blocks stay usable, and reports them to the
 * host.
 */
export class BlockErrorBoundary extends Component<
	BlockErrorBoundaryProps,
	BlockErrorBoundaryState
> {
	override state: BlockErrorBoundaryState = { hasError: false };

	static getDerivedStateFromError() {
		return { hasError: true };
	}

	/**
	 * Resets the error when the block changes: the toolbar reuses this boundary for the controls of the next
	 * selected block.
	 */
	static getDerivedStateFromProps(
		{ block: { clientId } }: BlockErrorBoundaryProps,
		state: BlockErrorBoundaryState,
	): BlockErrorBoundaryState | null {
		return clientId === state.clientId ? null : { clientId, hasError: false };
	}

	override componentDidCatch(error: Error, { componentStack }: ErrorInfo): void {
		logException(error, {
			context: { component_stack: componentStack, block_name: this.props.block.name },
			isHandled: true,
			handledBy: 'Block-level Error Boundary',
		});
	}

	override render(): ReactNode {
		return this.state.hasError ? this.props.fallback : this.props.children;
	}
}

export function BlockErrorWarning(): ReactNode {
	return <Warning message={__('This block has encountered an error and cannot be previewed.')} />;
}
