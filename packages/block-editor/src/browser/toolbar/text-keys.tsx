import { useRegistry } from '@veltrane/data/react';
import { unlock } from '../../lock-unlock';
import { store } from '../../store';
import type { Dispatch } from '../../store/actions/thunk';
import { RichTextShortcut } from './rich-text-keys';

/** The heading level for each number key. Keys without a level make a paragraph. */
const LEVELS = { 0: undefined, 7: undefined, 1: 1, 2: 2, 3: 3, 4: 4, 5: 5, 6: 6 };

/** The shortcuts that turn a paragraph into a heading and back, and the one that types a non-breaking space. */
export function TextKeys({ clientId }: { clientId: string }) {
	const registry = useRegistry();
	const { getBlockName, getSelectedBlockClientId } = registry.select(store);
	const name = getBlockName(clientId);
	const { transformBlock, updateBlockAttributes } = unlock<Dispatch>(registry.dispatch(store));

	const turnInto = (level: number | undefined) =>
		registry.batch(() => {
			const wanted = level ? 'core/heading' : 'core/paragraph';
			if (getBlockName(clientId) !== wanted) transformBlock(clientId, wanted);
			if (level) updateBlockAttributes(getSelectedBlockClientId()!, { level });
		});
	return (
		<>
			{(name === 'core/paragraph' || name === 'core/heading') &&
				Object.entries(LEVELS).map(([character, level]) => (
					<RichTextShortcut
						key={character}
						type="access"
						character={character}
						onUse={() => turnInto(level)}
					/>
				))}
			<RichTextShortcut
				type="primaryShift"
				character=" "
				onUse={() => document.execCommand('insertText', false, '\u00a0')}
			/>
		</>
	);
}
