import type { BlockEditProps } from '@veltrane/block-editor';
import { __ } from '@veltrane/i18n';
import type { LatestCommentsAttributes } from '../../latest-comments';
import { Settings, controlsOf } from '../settings';
import { Preview } from './preview';

export function LatestCommentsEdit(props: BlockEditProps<LatestCommentsAttributes>) {
	const { toggle, range } = controlsOf(props);
	const { spacing: _spacing, ...style } = props.attributes.style ?? {};
	return (
		<>
			<Settings>
				{toggle('displayAvatar', __('Display avatar'))}
				{toggle('displayDate', __('Display date'))}
				{toggle('displayExcerpt', __('Display excerpt'))}
				{range('commentsToShow', __('Number of comments'), 1, 100)}
			</Settings>
			<Preview
				block="core/latest-comments"
				attributes={{ ...props.attributes, style }}
				urlQueryArgs={{ _locale: 'site' }}
			/>
		</>
	);
}
