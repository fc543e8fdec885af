/*
 * Puts the native setting controls on one scrolling page, followed by small views such as badges,
 * a spinner and resizable boxes. `Controls` holds the values and passes each down with its setter,
 * so a change renders the page again with the new value. Some controls share a state on purpose of
 * comparison: a change in one shows in the others.
 */
import {
	Badge,
	BaseControl,
	CycleSelectControl,
	Disabled,
	ExternalLink,
	FooterMessageControl,
	FooterMessageLink,
	PanelActions,
	PanelBody,
	QueryControls,
	RadioControl,
	ResizableBox,
	SearchControl,
	SelectControl,
	SlotFillProvider,
	Spinner,
	TextareaControl,
	ToggleControl,
} from '@veltrane/components';
import { createStyles } from '@veltrane/components/style';
import { cog, image } from '@veltrane/icons';
import { useState } from 'react';
import { ScrollView, Text, View } from 'react-native';

/**
 * Passed to three different controls, with the same text as `label` and as `name`. The state holds
 * the `value`, so picking "Full Size" stores `full`.
 */
const sizes = [
	{ label: 'Thumbnail', name: 'Thumbnail', value: 'thumbnail' },
	{ label: 'Medium', name: 'Medium', value: 'medium' },
	{ label: 'Full Size', name: 'Full Size', value: 'full' },
];

/**
 * `parent` refers to the `id` of another entry, and 0 is no entry's id: "Bread &amp; cakes" lies
 * under Recipes, the other two at the top. Its name carries an HTML entity, as text that comes
 * from HTML does.
 */
const categories = [
	{ id: 1, name: 'Recipes', parent: 0 },
	{ id: 2, name: 'Bread &amp; cakes', parent: 1 },
	{ id: 3, name: 'Travel', parent: 0 },
];

/** The controls for settings, and small views that are shown beside them. */
export default function Controls() {
	const styles = useStyles();
	// Shown by "Crop images", whose help text is a function of the checked state. The disabled
	// toggle gets the setter but not the value.
	const [isOn, setIsOn] = useState(true);
	// Shared by the select, cycle and radio controls, so choosing `full` in one moves all three.
	// The starting value has to be one of the values in `sizes`.
	const [size, setSize] = useState('medium');
	const [search, setSearch] = useState('');
	const [text, setText] = useState('Some lines\nof text');
	// Typed as a union, since a bare `'desc'` would be widened to `string`. `order` and `orderBy`
	// are spread into `QueryControls` under their own names, so renaming either state renames the
	// prop.
	const [order, setOrder] = useState<'asc' | 'desc'>('desc');
	const [orderBy, setOrderBy] = useState<'date' | 'title'>('date');
	// A string, although the ids in `categories` are numbers.
	const [category, setCategory] = useState('');
	const [count, setCount] = useState(5);
	return (
		<SlotFillProvider>
			<ScrollView contentContainerStyle={styles.page}>
				<SearchControl value={search} onChange={setSearch} />
				<PanelBody title="Settings">
					<ToggleControl
						icon={image}
						label="Crop images"
						help={(checked) => (checked ? 'All have the same shape.' : 'Each keeps its shape.')}
						checked={isOn}
						onChange={setIsOn}
					/>
					<ToggleControl label="Not for you" disabled onChange={setIsOn} />
					<SelectControl
						icon={cog}
						label="Size"
						value={size}
						options={sizes}
						onChange={setSize}
						hideCancelButton
					/>
					<CycleSelectControl label="Next size" value={size} options={sizes} onChange={setSize} />
					<RadioControl selected={size} options={sizes} onChange={setSize} />
					<FooterMessageControl
						separatorType="none"
						label={
							<>
								What the settings do is told here.{' '}
								<FooterMessageLink href="https://example.test" value="Learn more" />
							</>
						}
					/>
				</PanelBody>
				<PanelBody title="Sorting and filtering">
					<QueryControls
						{...{ order, orderBy }}
						onOrderChange={setOrder}
						onOrderByChange={setOrderBy}
						categoriesList={categories}
						selectedCategoryId={category}
						onCategoryChange={setCategory}
						numberOfItems={count}
						onNumberOfItemsChange={setCount}
					/>
				</PanelBody>
				<PanelActions actions={[{ label: 'Remove all', onPress() {} }]} />
				<View style={styles.views}>
					<Spinner progress={40} />
					<View style={styles.row}>
						<Badge label="Featured">
							<View style={styles.picture} />
						</Badge>
						<Badge label="GIF" show={false}>
							<View style={styles.picture} />
						</Badge>
					</View>
					<ResizableBox size={{ height: 40 }} />
					<ResizableBox size={{ height: 40 }} showHandle={false} />
					<ExternalLink href="https://example.test">A link with its sign</ExternalLink>
					<BaseControl label="Label" help="And a help text">
						<Disabled>
							<Text style={styles.text}>What can’t be touched</Text>
						</Disabled>
					</BaseControl>
					<TextareaControl label="Text" value={text} onChange={setText} />
				</View>
			</ScrollView>
		</SlotFillProvider>
	);
}

/**
 * `maxWidth` keeps the page from growing past 580 on a wide screen.
 */
const useStyles = createStyles((colors) => ({
	page: { backgroundColor: colors.surface, paddingBottom: 32, maxWidth: 580 },
	views: { padding: 16, gap: 16 },
	row: { flexDirection: 'row', gap: 16 },
	picture: { width: 120, height: 80, backgroundColor: colors.well },
	text: { color: colors.text },
}));
