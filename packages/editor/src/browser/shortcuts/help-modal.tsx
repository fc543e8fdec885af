import { Modal } from '@veltrane/components/browser';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { store as interfaceStore } from '@veltrane/interface';
import { type KeyCombination, store as shortcutsStore } from '@veltrane/keyboard-shortcuts';
import { useShortcut } from '@veltrane/keyboard-shortcuts/browser';
import { displayShortcutList, shortcutAriaLabel } from '@veltrane/keycodes';
import { clsx } from 'clsx';
import { type ShortcutRow, textFormattingShortcuts } from './text-formatting';
import './help-modal.css';

const MODAL = 'editor/keyboard-shortcut-help';
const SHORTCUT = 'core/editor/keyboard-shortcuts';
const CLASS = 'editor-keyboard-shortcut-help-modal';

function Keys({ modifier, character, ariaLabel }: KeyCombination & { ariaLabel?: string }) {
	const keys = modifier ? displayShortcutList[modifier](character) : [character];
	const spoken = ariaLabel ?? (modifier ? shortcutAriaLabel[modifier](character) : character);
	return (
		<kbd role="img" aria-label={spoken} dir="ltr" className={`${CLASS}__shortcut-key-combination`}>
			{keys.map((key, index) =>
				// A plus sign separates the keys. The last item is the character itself, which may also be a
				// plus sign.
				key === '+' && index < keys.length - 1 ? (
					key
				) : (
					<kbd key={index} className={`${CLASS}__shortcut-key`}>
						{key}
					</kbd>
				),
			)}
		</kbd>
	);
}

const Row = ({ description, keyCombination, aliases = [], ariaLabel }: ShortcutRow) => (
	<>
		<div className={`${CLASS}__shortcut-description`}>{description}</div>
		<div className={`${CLASS}__shortcut-term`}>
			{[keyCombination, ...aliases].map((keys, index) => (
				<Keys key={index} {...keys} ariaLabel={ariaLabel} />
			))}
		</div>
	</>
);

function RegisteredRow({ name }: { name: string }) {
	const { keyCombination, ...row } = useSelect(
		(select) => ({
			keyCombination: select(shortcutsStore).getShortcutKeyCombination(name),
			aliases: select(shortcutsStore).getShortcutAliases(name),
			description: select(shortcutsStore).getShortcutDescription(name) ?? '',
		}),
		[name],
	);
	return keyCombination && <Row keyCombination={keyCombination} {...row} />;
}

interface SectionProps {
	title?: string;
	/** The category whose shortcuts are listed, before those in `shortcuts`. */
	category?: string;
	shortcuts?: readonly (string | ShortcutRow)[];
	className?: string;
}

function Section({ title, category, shortcuts = [], className }: SectionProps) {
	const names = useSelect(
		(select) => (category ? select(shortcutsStore).getCategoryShortcuts(category) : undefined),
		[category],
	);
	const rows = [...(names ?? []), ...shortcuts];
	if (rows.length === 0) return null;
	return (
		<section className={clsx(`${CLASS}__section`, className)}>
			{title && <h2 className={`${CLASS}__section-title`}>{title}</h2>}
			{/* The role is set because some browsers don't treat a list without markers as a list. */}
			<ul role="list" className={`${CLASS}__shortcut-list`}>
				{rows.map((shortcut, index) => (
					<li key={index} className={`${CLASS}__shortcut`}>
						{typeof shortcut === 'string' ? (
							<RegisteredRow name={shortcut} />
						) : (
							<Row {...shortcut} />
						)}
					</li>
				))}
			</ul>
		</section>
	);
}

/** The dialog that lists all shortcuts. It has a shortcut of its own, which opens and closes it. */
export function KeyboardShortcutHelpModal() {
	const isOpen = useSelect((select) => select(interfaceStore).isModalActive(MODAL), []);
	const { openModal, closeModal } = useDispatch(interfaceStore);
	const toggle = () => (isOpen ? closeModal() : openModal(MODAL));
	useShortcut(SHORTCUT, toggle);
	if (!isOpen) return null;

	const slash = {
		keyCombination: { character: '/' },
		description: __('Change the block type after adding a new paragraph.'),
		ariaLabel: __('Forward-slash'),
	};
	const tools = {
		keyCombination: { modifier: 'alt', character: 'F10' },
		description: __('Block tools'),
	} as const;
	return (
		<Modal
			className={CLASS}
			title={__('Keyboard shortcuts')}
			closeButtonLabel={__('Close')}
			onRequestClose={toggle}
		>
			<Section className={`${CLASS}__main-shortcuts`} shortcuts={[SHORTCUT]} />
			<Section title={__('Global shortcuts')} category="global" />
			<Section title={__('Selection shortcuts')} category="selection" />
			<Section title={__('Block shortcuts')} category="block" shortcuts={[tools, slash]} />
			<Section title={__('Text formatting')} shortcuts={textFormattingShortcuts()} />
			<Section title={__('List View shortcuts')} category="list-view" />
		</Modal>
	);
}
