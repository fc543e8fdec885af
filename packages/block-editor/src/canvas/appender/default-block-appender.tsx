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
	/** The container; undefined for the post itself. */
	rootClientId?: string;
	lastBlockClientId?: string;
	placeholder?: string;
	containerStyle?: StyleProp<ViewStyle>;
	/** Shows a line where the next block will be inserted, in place of the placeholder. */
	showSeparator?: boolean;
}

/** Above the appender, only the margin is free: the title or another block takes the touches beyond it. */
const hitSlop = { top: 8, bottom: 22, left: 22, right: 22 };
const styles = StyleSheet.create({ container: { paddingHorizontal: spacing.large } });

/**
 * Makes the appender's text field inert. In a browser, the Tab key would otherwise focus the field, and text
 * that is typed there belongs to no block.
 */
function makeInert(view: View | null): void {
	if (view) Object.assign(view, { inert: true });
}

/** Looks like an empty paragraph after the last block. A tap inserts a paragraph and puts the caret into it. */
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
			// No appender is needed if the last block is a paragraph, as the user can write there.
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
	// Inserts a paragraph with the text that was typed into the appender. Touches don't reach the appender's
	// text field, but on Android the Tab key of a hardware keyboard focuses it.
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
			// In a browser, the label is the visible text, by which users of speech control name the button.
			accessibilityLabel={(isInPage && prompt) || __('Add paragraph block')}
			accessibilityRole="button"
			hitSlop={hitSlop}
			onPress={startWriting}
		>
			<View style={[styles.container, showSeparator && containerStyle]} pointerEvents="box-only">
				{showSeparator ? (
					<BlockInsertionIndicator />
				) : (
					// Without this provider, the text field would count as the container's own text, and get
					// the keyboard when the container is selected.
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

/** The default appender, for containers that show it after their blocks. */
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
