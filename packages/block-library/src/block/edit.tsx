import {
	type BlockEditProps,
	InnerBlocks,
	RecursionProvider,
	Warning,
	detachPattern,
	store as blockEditorStore,
	useHasRecursion,
} from '@veltrane/block-editor';
import { type Block, flattenBlocks, isReusableBlock } from '@veltrane/blocks';
import { Disabled, ExplanationSheet } from '@veltrane/components';
import { createStyles, radius } from '@veltrane/components/style';
import { store as coreStore } from '@veltrane/core-data';
import { useEntityBlockEditor } from '@veltrane/core-data/react';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { __, _x, sprintf } from '@veltrane/i18n';
import { store as reusableBlocksStore } from '@veltrane/reusable-blocks';
import {
	type ComponentType,
	type ReactNode,
	createContext,
	useContext,
	useMemo,
	useState,
} from 'react';
import { ActivityIndicator, Platform, Pressable, View } from 'react-native';
import { TitleBar } from './title-bar';
import type { PatternAttributes } from './index';

export interface FrameProps {
	clientId: string;
	id: number;
	isSelected: boolean;
	/** The pattern's blocks. */
	children: ReactNode;
}

interface Props extends BlockEditProps<PatternAttributes> {
	/** The component around the pattern's blocks, which decides what the user can do with them. */
	Frame?: ComponentType<FrameProps>;
}

const PATTERN = ['postType', 'vt_block'] as const;

/**
 * The maximum number of patterns that are shown within one pattern, on all levels together. Without this
 * limit, patterns that each contain a few others would soon add up to hundreds.
 */
const MOST_WITHIN = 64;

/**
 * The patterns that the surrounding pattern shows, by client id, each with the number of patterns that it may
 * show within itself.
 */
const Rooms = createContext<ReadonlyMap<string, number> | undefined>(undefined);

/**
 * Returns the patterns that are shown, which are the first `room` ones, by client id. Each is mapped to the
 * number of patterns that it may show within itself, an equal share of the remaining room.
 */
function shareRoom(room: number, blocks: readonly Block[]): ReadonlyMap<string, number> {
	const shown = flattenBlocks(blocks).filter(isReusableBlock).slice(0, room);
	// Divided by at least two, so that nesting ends after a few levels even if each pattern contains only one
	// other.
	const share = (room - shown.length) / Math.max(shown.length, 2);
	return new Map(shown.map(({ clientId }) => [clientId, share]));
}

/** Shows a synced pattern, which is stored on the site. */
export function PatternEdit(props: Props): ReactNode {
	const { ref } = props.attributes;
	const isInsideItself = useHasRecursion(ref);
	const rooms = useContext(Rooms);
	if (isInsideItself) {
		return <Warning message={__('Block cannot be rendered inside itself.')} />;
	}
	if (rooms?.has(props.clientId) === false) {
		return <Warning message={__('Too many patterns inside each other to show this one.')} />;
	}
	return (
		<RecursionProvider uniqueId={ref}>
			<StoredPattern {...props} />
		</RecursionProvider>
	);
}

/** Shows the pattern as soon as it has been loaded. */
function StoredPattern(props: Props): ReactNode {
	const { ref } = props.attributes;
	const styles = useStyles();
	const state = useSelect(
		(select) => {
			const { getEntityRecord, hasFinishedResolution } = select(coreStore);
			// Without an id, the site would be asked for all of its patterns.
			if (ref === undefined) return 'missing';
			if (getEntityRecord(...PATTERN, ref)) return 'there';
			return hasFinishedResolution('getEntityRecord', [...PATTERN, ref]) ? 'missing' : 'coming';
		},
		[ref],
	);
	if (state === 'missing') {
		return <Warning message={__('Block has been deleted or is unavailable.')} />;
	}
	return state === 'coming' ? (
		<View style={styles.waiting}>
			<ActivityIndicator animating />
		</View>
	) : (
		<Pattern {...props} id={ref!} />
	);
}

function getExplanation(app: string | undefined): string {
	// Not every host names itself, and the other sentences have a gap without its name.
	if (!app) return sprintf(__("'%s' is not fully-supported"), _x('Pattern', 'block title'));
	return sprintf(
		Platform.OS === 'android'
			? /* translators: %s: name of the host app. */
				__('Editing synced patterns is not yet supported on %s for Android')
			: /* translators: %s: name of the host app. */
				__('Editing synced patterns is not yet supported on %s for iOS'),
		app,
	);
}

function Pattern({
	blockWidth,
	clientId,
	id,
	isSelected,
	Frame = LockedFrame,
}: Props & { id: number }): ReactNode {
	const [blocks, onInput, onChange] = useEntityBlockEditor(...PATTERN, { id });
	const room = useContext(Rooms)?.get(clientId) ?? MOST_WITHIN;
	const shown = useSelect((select) => select(blockEditorStore).getBlocks(clientId), [clientId]);
	const rooms = useMemo(() => shareRoom(room, shown), [room, shown]);
	return (
		<Frame clientId={clientId} id={id} isSelected={isSelected}>
			<Rooms value={rooms}>
				<InnerBlocks value={blocks} {...{ blockWidth, onChange, onInput }} renderAppender={false} />
			</Rooms>
		</Frame>
	);
}

/** Shows the pattern's blocks, which can't be edited. A tap explains why. */
function LockedFrame({ clientId, id, isSelected, children }: FrameProps): ReactNode {
	const registry = useRegistry();
	const [isExplained, setIsExplained] = useState(false);
	const { app, isEditing } = useSelect(
		(select) => ({
			app: select('core/editor')?.getEditorSettings().hostAppNamespace,
			isEditing: select(reusableBlocksStore).__experimentalIsEditingReusableBlock(clientId),
		}),
		[clientId],
	);
	return (
		<>
			<Pressable
				// The first tap must reach the block list, which selects the block.
				pointerEvents={isSelected ? 'auto' : 'box-none'}
				disabled={!isSelected}
				accessibilityLabel={__('Help button')}
				accessibilityRole="button"
				accessibilityHint={__('Tap here to show help')}
				onPress={() => setIsExplained(true)}
			>
				{isSelected && <TitleBar id={id} isLocked hasHelp />}
				{isEditing ? children : <Disabled>{children}</Disabled>}
			</Pressable>
			<ExplanationSheet
				isVisible={isExplained}
				onClose={() => setIsExplained(false)}
				title={getExplanation(app)}
				description={__(
					'Alternatively, you can detach and edit this block separately by tapping “Detach”.',
				)}
				actions={[
					{
						label: __('Detach'),
						onPress() {
							setIsExplained(false);
							detachPattern(registry, clientId);
						},
					},
				]}
			/>
		</>
	);
}

const useStyles = createStyles((colors) => ({
	waiting: {
		height: 48,
		justifyContent: 'center',
		borderWidth: 1,
		borderRadius: radius.small,
		borderColor: colors.separator,
	},
}));
