import { createBlock, getDefaultBlockName } from '@veltrane/blocks';
import { spacing } from '@veltrane/components/style';
import { useDispatch, useRegistry, useSelect } from '@veltrane/data/react';
import { decodeEntities } from '@veltrane/html';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useContext } from 'react';
import {
	type StyleProp,
	StyleSheet,
	TouchableWithoutFeedback,
	View,
	type ViewStyle,
} from 'react-native';
import {
	BlockEditContextProvider,
	DEFAULT_BLOCK_EDIT_CONTEXT,
	withClientId,
} from '../../edit-context';
import { IsInPage } from '../../edit-context/is-in-page';
import { BlockInsertionIndicator } from '../../inserter/insertion-indicator';
import { RichText } from '../../rich-text';
import { startSelectedText } from '../../rich-text/enter';
import { store } from '../../store';

interface DefaultBlockAppenderProps {
	/** Absent for the post itself. */
	rootClientId?: string;
	lastBlockClientId?: string;
	placeholder?: string;
	containerStyle?: StyleProp<ViewStyle>;
	/** Shows where a block will go, in place of the placeholder. */
	showSeparator?: boolean;
}

const hitSlop = { top: 22, bottom: 22, left: 22, right: 22 };
const styles = StyleSheet.create({ container: { paddingHorizontal: spacing.large } });

/** A keyboard would find the field in a page, and what is typed there belongs to no block. */
function makeInert(view: View | null): void {
	if (view) Object.assign(view, { inert: true });
}

/** Looks like an empty paragraph after the last block; a tap makes one and starts typing. */
export function DefaultBlockAppender({
	rootClientId,
	lastBlockClientId,
	placeholder,
	containerStyle,
	showSeparator,
}: DefaultBlockAppenderProps): ReactNode {
	const registry = useRegistry();
	const { insertBlocks, insertDefaultBlock, startTyping } = useDispatch(store);
	const { isShown, typography } = useSelect(
		(select) => {
			const { getBlockCount, getBlockName, isBlockValid, getTemplateLock, getSettings } =
				select(store);
			// Whoever wants to write writes into the last paragraph, if there is one.
			const endsInText =
				getBlockCount(rootClientId) > 0 &&
				lastBlockClientId !== undefined &&
				getBlockName(lastBlockClientId) === getDefaultBlockName() &&
				isBlockValid(lastBlockClientId);
			const theme = getSettings().__experimentalGlobalStylesBaseStyles;
			return {
				isShown: !endsInText && !getTemplateLock(rootClientId),
				typography: theme?.blocks?.['core/paragraph']?.typography,
			};
		},
		[rootClientId, lastBlockClientId],
	);
	const isInPage = useContext(IsInPage);
	if (!isShown) {
		return null;
	}
	const prompt = placeholder === undefined ? __('Start writing…') : decodeEntities(placeholder);
	// No finger reaches the field, but the Tab key of an Android keyboard does.
	const beginWith = (content: string) => {
		const block = createBlock(getDefaultBlockName()!, { content });
		insertBlocks([block], undefined, rootClientId, true, -1);
	};
	const startWriting = () =>
		registry.batch(() => {
			insertDefaultBlock(undefined, rootClientId);
			startSelectedText(registry, 'content');
			startTyping();
		});
	return (
		<TouchableWithoutFeedback
			// In a page, people call a control by the words that they see on it.
			accessibilityLabel={(isInPage && prompt) || __('Add paragraph block')}
			accessibilityRole="button"
			hitSlop={hitSlop}
			onPress={startWriting}
		>
			<View style={[styles.container, showSeparator && containerStyle]} pointerEvents="box-only">
				{showSeparator ? (
					<BlockInsertionIndicator />
				) : (
					// It is no text of the container, which would give it the keyboard when it is selected.
					<BlockEditContextProvider value={DEFAULT_BLOCK_EDIT_CONTEXT}>
						<View
							ref={isInPage ? makeInert : undefined}
							importantForAccessibility="no-hide-descendants"
						>
							<RichText
								tagName="p"
								value=""
								placeholder={prompt}
								style={typography}
								onChange={beginWith}
							/>
						</View>
					</BlockEditContextProvider>
				)}
			</View>
		</TouchableWithoutFeedback>
	);
}

/** For containers that want the default appender after their blocks. */
export const InnerBlocksDefaultAppender = withClientId(function InnerBlocksDefaultAppender({
	clientId,
}: {
	clientId?: string;
}): ReactNode {
	const lastBlockClientId = useSelect(
		(select) => select(store).getBlockOrder(clientId).at(-1),
		[clientId],
	);
	return <DefaultBlockAppender rootClientId={clientId} lastBlockClientId={lastBlockClientId} />;
});
