/*
 * Lets the user pick a shadow from the presets in a dropdown. The props of the popover go
 * unchanged to the container, which gets the presets from the settings. A choice returns through
 * `onShadowChange` as the CSS value of the preset, and undefined stands for removing the shadow.
 */
import {
	Button,
	__experimentalDropdownContentWrapper as DropdownContentWrapper,
	__experimentalHeading as Heading,
	Icon,
	ListBox,
	ListBoxItem,
	__experimentalVStack as VStack,
} from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { check, shadow as shadowIcon } from '@veltrane/icons';
import { clsx } from 'clsx';
import type { PresetShadow, SettingsTree } from '../../../styles/config/types';
import { useShadowPresets } from '../../styles/panel-choices';
import { PanelDropdown } from '../panel-dropdown';

interface ShadowIndicatorProps {
	id: string;
	/**
	 * Just affects the look: 'unset' adds a class to the indicator.
	 */
	type: 'unset' | 'preset';
	label: string;
	isActive: boolean;
	shadow: string;
}

const ShadowIndicator = ({ id, type, label, isActive, shadow }: ShadowIndicatorProps) => (
	<ListBoxItem
		id={id}
		label={label}
		className={clsx('block-editor-global-styles__shadow__item', isActive && 'is-active')}
	>
		<span
			className={clsx('block-editor-global-styles__shadow-indicator', type === 'unset' && 'unset')}
			title={label}
			style={{ boxShadow: shadow }}
		>
			{isActive && <Icon icon={check} />}
		</span>
	</ListBoxItem>
);

interface ShadowPresetsProps {
	presets: readonly PresetShadow[];
	/**
	 * Compared with the presets as a string, so it has to be the resolved value and not a
	 * reference.
	 */
	activeShadow?: string;
	/** Called with undefined when the user chooses the active shadow again. */
	onSelect: (shadow: string | undefined) => void;
}

/**
 * Works as a toggle list: a preset that is already active is removed by choosing it again.
 */
function ShadowPresets({ presets, activeShadow, onSelect }: ShadowPresetsProps) {
	// The list identifies presets by their index, as presets of two origins may have the same slug.
	const active = presets.findIndex(({ shadow }) => shadow === activeShadow);
	function choose(id: string): void {
		// The ids are the indexes as strings, so '2' leads back to `presets[2]`. The entry exists
		// because the items are made from the same list.
		const { shadow } = presets[Number(id)]!;
		onSelect(shadow === activeShadow ? undefined : shadow);
	}
	// A shadow that equals no preset gives the index -1, and the list then has no selection. If
	// two presets have the same shadow, both get the check mark, but the list's value is the
	// first.
	return (
		<ListBox
			aria-label={__('Drop shadows')}
			className="block-editor-global-styles__shadow__list"
			layout="grid"
			value={active < 0 ? undefined : String(active)}
			onSelect={choose}
		>
			{presets.map(({ name, slug, shadow }, index) => (
				<ShadowIndicator
					key={index}
					id={String(index)}
					type={slug === 'unset' ? 'unset' : 'preset'}
					label={name ?? slug}
					isActive={shadow === activeShadow}
					shadow={shadow}
				/>
			))}
		</ListBox>
	);
}

interface ShadowPopoverProps {
	shadow?: string;
	onShadowChange: (shadow: string | undefined) => void;
	settings?: SettingsTree;
}

/**
 * The button for clearing sends the same undefined as choosing the active preset again. It also
 * removes a shadow that is in no preset, which the list can't do.
 */
const ShadowPopoverContainer = ({ shadow, onShadowChange, settings }: ShadowPopoverProps) => (
	<div className="block-editor-global-styles__shadow-popover-container">
		<VStack spacing={4}>
			<Heading level={5}>{__('Drop shadow')}</Heading>
			<ShadowPresets
				presets={useShadowPresets(settings)}
				activeShadow={shadow}
				onSelect={onShadowChange}
			/>
			<div className="block-editor-global-styles__clear-shadow">
				<Button variant="tertiary" size="compact" onClick={() => onShadowChange(undefined)}>
					{__('Clear')}
				</Button>
			</div>
		</VStack>
	</div>
);

/** A button that opens a list of the theme's shadows. */
export function ShadowPopover(props: ShadowPopoverProps) {
	// Becomes the content of the dropdown's button through `toggleProps`.
	const toggle = (
		<>
			<Icon className="block-editor-global-styles__toggle-icon" icon={shadowIcon} size={24} />
			{__('Drop shadow')}
		</>
	);
	return (
		<PanelDropdown
			title={__('Drop shadow')}
			className="block-editor-global-styles__shadow-dropdown"
			toggleProps={{ children: toggle }}
		>
			<DropdownContentWrapper paddingSize="medium">
				<ShadowPopoverContainer {...props} />
			</DropdownContentWrapper>
		</PanelDropdown>
	);
}
