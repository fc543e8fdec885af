import {
	BottomSheet,
	BottomSheetSelectControl,
	BottomSheetTextControl,
	PanelBody,
	Picker,
	SlotFillProvider,
	TextControl,
} from '@veltrane/components';
import type { PickerHandle } from '@veltrane/components';
import { createStyles, spacing } from '@veltrane/components/style';
import { close, cog, plus, fullscreen, link, textColor, trash } from '@veltrane/icons';
import { useRef, useState } from 'react';
import { Text, View } from 'react-native';

type Sheet = 'settings' | 'rows' | 'long' | 'full';

/** Every kind of sheet, each opened by a button with its name. */
export default function Sheets() {
	const styles = useStyles();
	const [sheet, setSheet] = useState<Sheet>();
	const picker = useRef<PickerHandle>(null);
	const dismiss = () => setSheet(undefined);
	const opener = (text: string, kind: Sheet) => (
		<BottomSheet.Button text={text} color={styles.label.color} onPress={() => setSheet(kind)} />
	);
	return (
		<SlotFillProvider>
			<View style={styles.page}>
				{opener('Block settings', 'settings')}
				{opener('Rows', 'rows')}
				{opener('More rows than fit', 'long')}
				{opener('Full screen', 'full')}
				<BottomSheet.Button
					text="Options"
					color={styles.label.color}
					onPress={() => picker.current?.presentPicker()}
				/>
			</View>

			<SettingsSheet isVisible={sheet === 'settings'} onClose={dismiss} />
			<BottomSheet
				isVisible={sheet === 'rows'}
				title="Rows"
				withHeaderSeparator
				leftButton={<BottomSheet.NavBar.DismissButton onPress={dismiss} />}
				onClose={dismiss}
			>
				<Rows />
			</BottomSheet>
			<BottomSheet isVisible={sheet === 'long'} title="More rows than fit" onClose={dismiss}>
				{Array.from({ length: 30 }, (_, index) => (
					<BottomSheet.Cell key={index} leftAlign label={`Row ${index + 1}`} onPress={dismiss} />
				))}
			</BottomSheet>
			<BottomSheet isVisible={sheet === 'full'} isFullScreen title="Full screen" onClose={dismiss}>
				<Text style={styles.label}>It begins below the status bar.</Text>
			</BottomSheet>
			<Picker
				ref={picker}
				title="Block"
				leftAlign
				onChange={() => {}}
				options={[
					{ value: 'copy', label: 'Copy block', icon: plus },
					{ value: 'settings', label: 'Block settings', icon: cog },
					{ value: 'transform', label: 'Transform block', icon: close, disabled: true },
					{ value: 'remove', label: 'Remove block', icon: trash, separated: true },
				]}
			/>
		</SlotFillProvider>
	);
}

interface SheetProps {
	isVisible: boolean;
	onClose: () => void;
}

const sizes = ['Thumbnail', 'Medium', 'Large', 'Full size'].map((label) => ({
	label,
	value: label,
}));
const alignments = ['None', 'Wide width', 'Full width'].map((label) => ({ label, value: label }));

/** A sheet with several screens, like the settings of an image. */
function SettingsSheet({ isVisible, onClose }: SheetProps) {
	const { NavigationContainer, NavigationScreen, SubSheet } = BottomSheet;
	return (
		<BottomSheet hideHeader hasNavigation {...{ isVisible, onClose }} contentStyle={edgeToEdge}>
			<NavigationContainer main animate>
				<NavigationScreen name="Settings">
					<ImageSettings />
				</NavigationScreen>
				<NavigationScreen name={SubSheet.screenName}>
					<SubSheet.Slot />
				</NavigationScreen>
			</NavigationContainer>
		</BottomSheet>
	);
}

function ImageSettings() {
	const [size, setSize] = useState('Large');
	const [alignment, setAlignment] = useState('None');
	const [altText, setAltText] = useState('');
	const [isOpenInNewTab, setIsOpenInNewTab] = useState(false);
	return (
		<>
			<PanelBody title="Settings">
				<BottomSheetSelectControl
					label="Size"
					icon={fullscreen}
					options={sizes}
					value={size}
					onChange={setSize}
				/>
				<BottomSheetSelectControl
					label="Align"
					options={alignments}
					value={alignment}
					onChange={setAlignment}
				/>
				<BottomSheetTextControl
					label="Alt Text"
					icon={textColor}
					placeholder="Add alt text"
					footerNote="Describe the purpose of the image. Leave empty if it is decorative."
					initialValue={altText}
					onChange={setAltText}
				/>
			</PanelBody>
			<PanelBody title="Link Settings">
				<BottomSheet.LinkCell />
				<BottomSheet.SwitchCell
					icon={link}
					label="Open in new tab"
					value={isOpenInNewTab}
					onValueChange={setIsOpenInNewTab}
				/>
			</PanelBody>
		</>
	);
}

/** Every kind of row in a sheet, in all its states. */
function Rows() {
	const [text, setText] = useState('');
	const [name, setName] = useState('Mountains');
	const [width, setWidth] = useState('50');
	const [level, setLevel] = useState(2);
	const [isOn, setIsOn] = useState(true);
	const { Cell, ColorCell, CyclePickerCell, PickerCell, RadioCell, SwitchCell } = BottomSheet;
	return (
		<>
			<TextControl label="Anchor" placeholder="Add an anchor" value={text} onChange={setText} />
			<TextControl
				icon={textColor}
				label="Name"
				help="Shown to those who edit the post."
				value={name}
				onChange={setName}
			/>
			<TextControl label="Width" type="number" value={width} onChange={setWidth} />
			<TextControl label="Locked" value="Value" onChange={setText} disabled />
			<PickerCell
				label="Alignment"
				value={text || 'None'}
				options={alignments}
				onChangeValue={setText}
			/>
			<CyclePickerCell
				label="Level"
				value={level}
				options={[1, 2, 3].map((value) => ({ value, name: `Heading ${value}` }))}
				onChangeValue={setLevel}
			/>
			<SwitchCell
				label="Show the date"
				help="Below the title."
				value={isOn}
				onValueChange={setIsOn}
			/>
			<SwitchCell label="Show the author" value disabled onValueChange={setIsOn} />
			<RadioCell label="Grid" selected={isOn} onPress={() => setIsOn(true)} />
			<RadioCell label="List" selected={!isOn} onPress={() => setIsOn(false)} />
			<ColorCell label="Text" color="#d63638" onPress={() => {}} />
			<ColorCell label="Background" onPress={() => {}} />
			<Cell label="Reset" onPress={() => setText('')} />
		</>
	);
}

const edgeToEdge = { paddingHorizontal: 0 };

const useStyles = createStyles((colors) => ({
	page: { flexGrow: 1, alignItems: 'flex-start', padding: spacing.large },
	label: { color: colors.accent },
}));
