import { type BlockStyle, store as blocksStore } from '@veltrane/blocks';
import { useDispatch, useSelect } from '@veltrane/data/react';
import type { ReactNode } from 'react';
import { ScrollView } from 'react-native';
import { store } from '../../store';
import { getActiveStyle, getRenderedStyles, replaceActiveStyle } from './style-class';
import { StylePreview } from './style-preview';

interface BlockStylesProps {
	clientId: string;
	/** The address of the picture that previews the styles. */
	url?: string;
}

/** Lets the user choose a block style. Each style is previewed on a picture. */
export function BlockStyles({ clientId, url }: BlockStylesProps): ReactNode {
	const { updateBlockAttributes } = useDispatch(store);
	const { className, ...type } = useSelect(
		(select) => {
			const { getBlockAttributes, getBlockName } = select(store);
			return {
				className: String(getBlockAttributes(clientId)?.className ?? ''),
				styles: select(blocksStore).getBlockStyles(getBlockName(clientId) ?? ''),
			};
		},
		[clientId],
	);
	const styles = getRenderedStyles(type.styles);
	if (styles.length === 0) {
		return null;
	}
	const active = getActiveStyle(styles, className);
	const choose = (style: BlockStyle) =>
		updateBlockAttributes(clientId, { className: replaceActiveStyle(className, active, style) });
	return (
		<ScrollView horizontal showsHorizontalScrollIndicator={false}>
			{styles.map((style) => (
				<StylePreview
					key={style.name}
					label={style.label ?? style.name}
					isActive={style === active}
					isRounded={style.name === 'rounded'}
					url={url}
					onPress={() => choose(style)}
				/>
			))}
		</ScrollView>
	);
}
