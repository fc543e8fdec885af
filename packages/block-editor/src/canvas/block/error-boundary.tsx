import { logException } from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { Component, type ErrorInfo, type ReactNode } from 'react';
import { Warning } from '../../edit-context';

interface BlockErrorBoundaryProps {
	blockName: string;
	fallback: ReactNode;
	children?: ReactNode;
}

/** Keeps the failure of one block's view away from all the others, and tells the host of it. */
export class BlockErrorBoundary extends Component<BlockErrorBoundaryProps, { hasError: boolean }> {
	override state = { hasError: false };

	static getDerivedStateFromError() {
		return { hasError: true };
	}

	override componentDidCatch(error: Error, { componentStack }: ErrorInfo): void {
		logException(error, {
			context: { component_stack: componentStack, block_name: this.props.blockName },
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
