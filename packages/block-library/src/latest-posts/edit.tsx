import {
	type BlockEditProps,
	InspectorControls,
	IsInPage,
	PlaceholderAction,
	PlaceholderTitle,
} from '@veltrane/block-editor';
import { getBlockType } from '@veltrane/blocks';
import type { QueryControlsProps } from '@veltrane/components';
import { createStyles, radius } from '@veltrane/components/style';
import { useRegistry } from '@veltrane/data/react';
import { readRecords, request } from '@veltrane/fetch';
import { __ } from '@veltrane/i18n';
import { postList } from '@veltrane/icons';
import { type ReactNode, useContext, useEffect, useState } from 'react';
import { Pressable } from 'react-native';
import { LatestPostsControls } from './controls';
import type { LatestPostsAttributes } from './index';

type Category = NonNullable<QueryControlsProps['categoriesList']>[number];

/** Returns the site's categories, or an empty list until the site has sent them. */
function useCategories(): readonly Category[] {
	const [categories, setCategories] = useState<readonly Category[]>([]);
	useEffect(() => {
		let isShown = true;
		request({ path: '/vt/v2/categories' }).then(
			(answer) => isShown && setCategories(readRecords<Category>(answer, 'id', 'name')),
			() => {},
		);
		return () => {
			isShown = false;
		};
	}, []);
	return categories;
}

/** A placeholder for the list, which only the site can render. A tap opens the block's settings. */
export function LatestPostsEdit(props: BlockEditProps<LatestPostsAttributes>): ReactNode {
	const { attributes, isSelected, name, setAttributes } = props;
	const styles = useStyles();
	const registry = useRegistry();
	// In a browser, the sidebar already shows the settings.
	const isInPage = useContext(IsInPage);
	const categories = useCategories();
	return (
		<Pressable
			accessible={!isSelected}
			// The first tap must reach the block list, which selects the block.
			pointerEvents={isSelected ? 'auto' : 'none'}
			disabled={!isSelected || isInPage}
			onPress={() => registry.dispatch('core/edit-post')?.openGeneralSidebar('edit-post/block')}
			style={styles.card}
		>
			{isSelected && (
				<InspectorControls>
					<LatestPostsControls {...{ attributes, categories, setAttributes }} />
				</InspectorControls>
			)}
			<PlaceholderTitle icon={postList}>{getBlockType(name)?.title || name}</PlaceholderTitle>
			{!isInPage && <PlaceholderAction>{__('CUSTOMIZE')}</PlaceholderAction>}
		</Pressable>
	);
}

const useStyles = createStyles((colors) => ({
	card: {
		height: 142,
		alignItems: 'center',
		justifyContent: 'center',
		borderRadius: radius.small,
		backgroundColor: colors.well,
	},
}));
