import { addFilter } from '@veltrane/hooks';
import { clsx } from 'clsx';
import { BlockList as Rows } from '../../canvas/block-list';
import { IsInPage } from '../../edit-context/is-in-page';
import { type Layout, LayoutProvider, defaultLayout } from '../../styles/layout';
import { OUTERMOST } from '../styles/wrapper-filter';
import { withBlockElement, withoutBoxStyle } from './block-element';
import './canvas.css';

// Round the phone's look, which drops every reference to a preset that a phone doesn't know.
addFilter(
	'editor.BlockListBlock',
	'core/block-editor/block-element',
	withBlockElement,
	OUTERMOST - 1,
);
addFilter('editor.BlockEdit', 'core/block-editor/block-element', withoutBoxStyle);

/** The post's blocks in a document: the phone's list, inside the element that layouts style. */
export const BlockList = ({
	className,
	layout = defaultLayout,
}: {
	className?: string;
	layout?: Layout;
}) => (
	<div className={clsx('block-editor-block-list__layout is-root-container', className)}>
		<IsInPage value>
			<LayoutProvider value={layout}>
				<Rows />
			</LayoutProvider>
		</IsInPage>
	</div>
);
