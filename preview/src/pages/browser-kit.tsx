/*
 * Lays out the browser's controls in three panels: actions, fields and styles. Values go round in
 * a loop: `Held` hands a value and its setter to a render function, the control calls the setter,
 * and that `Held` renders again with the new value. `Actions` and `Styles` keep states of their
 * own where several controls or a common reset need them. Nothing is stored, so unmounting the
 * page loses the changes.
 */
import * as Kit from '@veltrane/components/browser';
import { alignCenter, alignLeft, check, image } from '@veltrane/icons';
import { type ReactNode, useState } from 'react';

/**
 * Shared by the border control and the colour palette in `Styles`, whose starting values are taken
 * from it: the border begins as Coral, the palette as Sea.
 */
const colors = [
	{
		name: 'Theme',
		colors: [
			{ name: 'Sea', color: '#1e6091' },
			{ name: 'Sand', color: '#e9c46a' },
			{ name: 'Coral', color: '#e76f51' },
		],
	},
];
/**
 * Kept outside the component so that `weights[0]`, the first value of the Weight control, stays
 * the very object that its `options` hold, in each render.
 */
const weights = [
	{ key: 'light', name: 'Light', style: { fontWeight: 300 } },
	{ key: 'bold', name: 'Bold', style: { fontWeight: 700 } },
];

/** Keeps the value of a control in its state. */
function Held<Value>({
	first,
	children,
}: {
	/**
	 * Read on the first render alone, as `useState` does with its argument; changing this prop
	 * later doesn't reset the value. React would call a function given here and keep its result.
	 */
	first: Value;
	children: (value: Value, set: (value: Value) => void) => ReactNode;
}) {
	// Spreads the pair from `useState` into the two arguments of `children`. With `first={160}`
	// the first call is `children(160, set)`, and after `set(190)` the next one is `children(190,
	// set)`.
	return children(...useState(first));
}

/**
 * The resizable box adds the change of a finished drag to the held width: 160 and a `delta.width`
 * of 30 give 190. The state isn't written during the drag, but in `onResizeStop`.
 */
function Actions() {
	// One state for both pop-ups, so they can't be open together; undefined means neither. The
	// dialog is mounted just while it is shown, whereas the question stays mounted and follows
	// `isOpen`.
	const [shown, show] = useState<'dialog' | 'question'>();
	// Serves confirming as well as cancelling, so answering the question deletes nothing.
	const close = () => show(undefined);
	return (
		<Kit.PanelBody title="Actions">
			<Kit.Flex wrap justify="flex-start">
				<Kit.Button variant="primary" onClick={() => show('dialog')}>
					Open
				</Kit.Button>
				<Kit.Button variant="secondary" isDestructive onClick={() => show('question')}>
					Delete
				</Kit.Button>
				<Kit.Button icon={image} label="Picture" isPressed />
				<Kit.DropdownMenu label="More">
					{({ onClose }) => (
						<Kit.MenuGroup label="View">
							<Kit.MenuItem role="menuitemradio" isSelected icon={check} onClick={onClose}>
								Visual
							</Kit.MenuItem>
							<Kit.MenuItem role="menuitemradio" info="The post as HTML" onClick={onClose}>
								Code
							</Kit.MenuItem>
						</Kit.MenuGroup>
					)}
				</Kit.DropdownMenu>
				<Kit.Spinner />
			</Kit.Flex>
			{shown === 'dialog' && (
				<Kit.Modal title="A dialog" onRequestClose={close}>
					<Kit.ExternalLink href="https://example.com">Read more</Kit.ExternalLink>
				</Kit.Modal>
			)}
			<Kit.__experimentalConfirmDialog
				isOpen={shown === 'question'}
				onConfirm={close}
				onCancel={close}
			>
				Delete this page?
			</Kit.__experimentalConfirmDialog>
			<Kit.Notice status="warning">This post has no title.</Kit.Notice>
			<Kit.Tabs>
				<Kit.Tabs.TabList aria-label="Overview">
					<Kit.Tabs.Tab tabId="list">List</Kit.Tabs.Tab>
					<Kit.Tabs.Tab tabId="outline">Outline</Kit.Tabs.Tab>
				</Kit.Tabs.TabList>
				<Kit.Tabs.TabPanel tabId="list">
					<Kit.Placeholder icon={image} label="Nothing yet" instructions="Add a block." />
				</Kit.Tabs.TabPanel>
				<Kit.Tabs.TabPanel tabId="outline">No headings.</Kit.Tabs.TabPanel>
			</Kit.Tabs>
			<Held first={160}>
				{(width, set) => (
					<Kit.ResizableBox
						size={{ width, height: 56 }}
						maxWidth={240}
						enable={{ right: true }}
						getHandleLabel={() => 'Drag to resize'}
						onResizeStop={(_side, _box, delta) => set(width + delta.width)}
						className="components-card"
					/>
				)}
			</Held>
			<Held first="2024-05-17T09:30:00">
				{(date, set) => (
					<Kit.DateTimePicker currentDate={date} onChange={set} events={[{ date: '2024-05-21' }]} />
				)}
			</Held>
		</Kit.PanelBody>
	);
}

/**
 * The toggle and the checkbox share one `Held`, so switching either moves both. As `indeterminate`
 * is `!isOn`, the checkbox changes between checked and indeterminate. The number of posts names
 * its type because `first={12}` alone would infer `number` and leave no room for undefined.
 */
const Fields = () => (
	<Kit.PanelBody title="Fields">
		<Held first="">{(text, set) => <Kit.SearchControl value={text} onChange={set} />}</Held>
		<Held first="the-lighthouse">
			{(text, set) => (
				<Kit.TextControl
					label="Slug"
					help="The last part of the address."
					value={text}
					onChange={set}
				/>
			)}
		</Held>
		<Held first="">
			{(text, set) => <Kit.TextareaControl label="Excerpt" rows={2} value={text} onChange={set} />}
		</Held>
		<Held first="2rem">
			{(length, set) => (
				<Kit.__experimentalUnitControl label="Height" value={length} onChange={set} />
			)}
		</Held>
		<Held<number | undefined> first={12}>
			{(count, set) => (
				<Kit.RangeControl label="Posts" min={10} max={50} value={count} onChange={set} />
			)}
		</Held>
		<Held first={weights[0]}>
			{(weight, set) => (
				<Kit.CustomSelectControl
					label="Weight"
					options={weights}
					value={weight}
					onChange={({ selectedItem }) => set(selectedItem)}
				/>
			)}
		</Held>
		<Held first={['sea']}>
			{(tags, set) => (
				<Kit.FormTokenField
					label="Tags"
					value={tags}
					suggestions={['daylight', 'lighthouse']}
					onChange={set}
				/>
			)}
		</Held>
		<Held first={true}>
			{(isOn, set) => (
				<>
					<Kit.ToggleControl label="Sticky" checked={isOn} onChange={set} />
					<Kit.CheckboxControl
						label="All blocks"
						indeterminate={!isOn}
						checked={isOn}
						onChange={set}
					/>
				</>
			)}
		</Held>
		<Held first="public">
			{(choice, set) => (
				<Kit.RadioControl
					label="Visibility"
					selected={choice}
					onChange={set}
					options={[
						{ value: 'public', label: 'Public', description: 'Visible to everyone.' },
						{ value: 'private', label: 'Private' },
					]}
				/>
			)}
		</Held>
		<Held first="left">
			{(side, set) => (
				<Kit.__experimentalToggleGroupControl label="Alignment" value={side} onChange={set}>
					<Kit.__experimentalToggleGroupControlOptionIcon
						value="left"
						label="Start"
						icon={alignLeft}
					/>
					<Kit.__experimentalToggleGroupControlOptionIcon
						value="center"
						label="Middle"
						icon={alignCenter}
					/>
				</Kit.__experimentalToggleGroupControl>
			)}
		</Held>
	</Kit.PanelBody>
);

function Styles() {
	const [padding, setPadding] = useState<Kit.BoxValues>();
	const [border, setBorder] = useState<Kit.AnyBorder | undefined>({
		color: '#e76f51',
		width: '2px',
	});
	const [size, setSize] = useState<string | number>();
	// Clears the three states of this function. The pickers further down keep theirs in `Held`,
	// out of its reach.
	function resetAll(): void {
		setPadding(undefined);
		setBorder(undefined);
		setSize(undefined);
	}
	// An item has a value when its state is truthy, so undefined counts as unset, and so would a
	// size of 0. The border starts with a value, the size and the padding without.
	return (
		<Kit.__experimentalToolsPanel label="Styles" resetAll={resetAll}>
			<Kit.__experimentalToolsPanelItem
				label="Size"
				isShownByDefault
				hasValue={() => Boolean(size)}
				onDeselect={() => setSize(undefined)}
			>
				<Kit.FontSizePicker
					withSlider
					fontSizes={[{ slug: 'large', name: 'Large', size: '2rem' }]}
					value={size}
					onChange={setSize}
				/>
			</Kit.__experimentalToolsPanelItem>
			<Kit.__experimentalToolsPanelItem
				label="Padding"
				hasValue={() => Boolean(padding)}
				onDeselect={() => setPadding(undefined)}
			>
				<Kit.__experimentalBoxControl label="Padding" values={padding} onChange={setPadding} />
			</Kit.__experimentalToolsPanelItem>
			<Kit.__experimentalToolsPanelItem
				label="Border"
				hasValue={() => Boolean(border)}
				onDeselect={() => setBorder(undefined)}
			>
				<Kit.__experimentalBorderBoxControl
					label="Border"
					colors={colors}
					value={border}
					onChange={setBorder}
				/>
			</Kit.__experimentalToolsPanelItem>
			<Held<string | undefined> first="#1e6091">
				{(color, set) => (
					<Kit.ColorPalette colors={colors} enableAlpha value={color} onChange={set} />
				)}
			</Held>
			<Held<string | undefined> first={undefined}>
				{(gradient, set) => (
					<Kit.GradientPicker
						gradients={[
							{ name: 'Dusk', gradient: 'linear-gradient(90deg, #1e6091 0%, #e76f51 100%)' },
						]}
						value={gradient}
						onChange={set}
					/>
				)}
			</Held>
			<Held<Kit.Duotone | undefined> first={undefined}>
				{(duotone, set) => (
					<Kit.DuotonePicker
						duotonePalette={[{ name: 'Night', colors: ['#000', '#9cf'] }]}
						value={duotone}
						onChange={set}
					/>
				)}
			</Held>
			<Held first={{ x: 0.3, y: 0.5 }}>
				{(point, set) => <Kit.FocalPointPicker label="Focal point" value={point} onChange={set} />}
			</Held>
		</Kit.__experimentalToolsPanel>
	);
}

/**
 * The grid makes as many columns of 290px as fit: 600px of room gives two. `alignItems: 'start'`
 * lets a short panel keep its own height beside a taller one.
 */
export default function BrowserKit() {
	return (
		<Kit.KitProvider>
			<Kit.Panel
				style={{
					display: 'grid',
					gridTemplateColumns: 'repeat(auto-fill, 290px)',
					alignItems: 'start',
					flexGrow: 1,
				}}
			>
				<Actions />
				<Fields />
				<Styles />
			</Kit.Panel>
		</Kit.KitProvider>
	);
}
