/*
 * Works the panels for the site's look in a real browser and checks what they write to the user's
 * global styles. `open` replaces the theme and the user's styles in the data store and mounts
 * `SiteStyles`; the tests then find controls by role and name, operate them, and read the edited
 * record through `stored` or `record`. The store and one connected `RestSite` are shared by all
 * tests, so those that use the panels call `open` first to set their own starting point.
 * Accessibility checks run in between, while menus and pickers are open.
 */
import { type BrowserApis, type Layout, privateApis } from '@veltrane/block-editor/browser';
import { store as coreStore } from '@veltrane/core-data';
import { dispatch, resolveSelect, select } from '@veltrane/data';
import { createRoot } from 'react-dom/client';
import { beforeAll, expect, it, onTestFinished } from 'vitest';
import { type Locator, page, userEvent } from 'vitest/browser';
import { RestSite } from '../host/site/rest/site';
import { findBarriers } from '../testing/accessibility';
import { unlock } from '../workspace/panels';
import { SiteStyles } from './site-styles';
import { createTheme } from '../host/site/rest/theme';

/**
 * Spread into the calls that load, read and edit the record, so that all of them address the same
 * one.
 */
const RECORD = ['root', 'globalStyles', 401] as const;
/**
 * Holds Control while pressing A, then releases it. In front of a value, as in `${ALL}0.9`, it
 * selects what the field contains, so the typing replaces it.
 */
const ALL = '{Control>}a{/Control}';

const site = new RestSite().connect();

/**
 * Takes the role first, then the name and optionally a place to search in. Matching is exact for
 * strings, so `number('Left')` does not find "Left side".
 */
const byRole =
	(role: Parameters<typeof page.getByRole>[0]) =>
	(name: string | RegExp, within: Pick<Locator, 'getByRole'> = page) =>
		within.getByRole(role, { name, exact: true });
const button = byRole('button');
const number = byRole('spinbutton');
const slider = byRole('slider');
const option = byRole('option');
const group = byRole('group');
const radio = byRole('radio');
const list = byRole('combobox');

/**
 * The empty object lets polling begin even when the store has no record to return.
 */
const record = () => select(coreStore).getEditedEntityRecord(...RECORD) || {};
/** Expects a value for a group of the user's styles, such as `color`. */
const stored = (name: string) => expect.poll(() => record().styles?.[name]);
// The sample text in the `article` is left out, because the test may pick colours that can't be read.
const expectNoBarriers = async () => expect(await findBarriers('article')).toEqual([]);

/** Focuses a control and presses keys, without using the mouse. */
async function press(control: Locator, keys = '{Enter}'): Promise<void> {
	// Waits first, because `element()` needs the control to be there already.
	await expect.element(control).toBeInTheDocument();
	control.element().focus();
	await userEvent.keyboard(keys);
}

async function close(): Promise<void> {
	// Has to come before Escape, so that the open popup is checked as well.
	await expectNoBarriers();
	await userEvent.keyboard('{Escape}');
	// The first Escape may only have closed a tooltip.
	if (page.getByRole('dialog').query()) await userEvent.keyboard('{Escape}');
	await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
}

async function choose(menu: string, name: string): Promise<void> {
	await press(button(`${menu} options`));
	// Entries of these menus have one of two roles, so both are tried.
	await press(
		page.getByRole('menu').getByRole('menuitem', { name }).or(byRole('menuitemcheckbox')(name)),
	);
	await close();
}

async function open(styles: object, sizes?: number, parent?: Layout): Promise<void> {
	const core = dispatch(coreStore);
	// Both answers must have arrived before the store is changed, or they could come later and
	// replace the values set below.
	await resolveSelect(coreStore).__experimentalGetCurrentThemeBaseGlobalStyles();
	await resolveSelect(coreStore).getEntityRecord(...RECORD);
	const { stylesheet } = select(coreStore).getCurrentTheme()!;
	core.__experimentalReceiveThemeBaseGlobalStyles(stylesheet, createTheme(sizes));
	// Passing both keys each time clears what an earlier test left in either of them.
	core.editEntityRecord(...RECORD, { styles, settings: {} });
	const element = document.body.appendChild(document.createElement('div'));
	const root = createRoot(element);
	root.render(<SiteStyles parentLayout={parent && { ...parent, allowSizingOnChildren: true }} />);
	// Registered before the wait below, so the panel is also removed if it never becomes visible.
	onTestFinished(() => {
		root.unmount();
		element.remove();
	});
	await expect.element(button('Typography options')).toBeVisible();
}

beforeAll(() => page.viewport(1280, 1200));

it("has the names of the site's look in the private interface, beside those that a phone has", () => {
	const names = Object.keys(unlock<BrowserApis>(privateApis));
	// Counts the names that start with a capital and end in "Panel", so a panel added to or taken
	// from the private interface changes this number.
	expect(names.filter((name) => /^[A-Z]\w+Panel$/.test(name))).toHaveLength(8);
	expect(names).toEqual(
		expect.arrayContaining(['toStyles', 'cleanEmptyObject', 'PrivateRichText']),
	);
});

it('sets the text, and writes nothing that is only inherited', async () => {
	await open({ color: { text: 'red' } });
	await expectNoBarriers();
	// The line height of 1.6 is inherited. It is shown in the field but must be absent from the
	// stored value below.
	await expect.element(number('Line height')).toHaveValue(1.6);
	await press(list('Font'), '{ArrowDown}');
	await press(list('Font size'), '{End}');
	await stored('typography').toEqual({
		fontFamily: 'var:preset|font-family|book',
		fontSize: 'var:preset|font-size|large',
	});
	await press(button(/Appearance/));
	await press(option('Bold Italic'));
	await press(number('Line height'), `${ALL}0.9`);
	await press(number('Letter spacing'), '2');
	// The field stops at its maximum, so 9 is stored as 6.
	await press(number('Columns'), '9');
	await press(button('Set custom size').first());
	await press(number('Font size'), `${ALL}18`);
	// The second click on "Uppercase" takes the first one back, which is why no letter case is
	// stored.
	for (const name of ['Underline', 'Vertical', 'Uppercase', 'Uppercase'])
		await button(name).click();
	await stored('typography').toEqual({
		fontFamily: 'var:preset|font-family|book',
		fontSize: '18px',
		fontStyle: 'italic',
		fontWeight: '700',
		lineHeight: 0.9,
		letterSpacing: '2px',
		textColumns: 6,
		textDecoration: 'underline',
		writingMode: 'vertical-rl',
	});
	await expect.element(page.getByRole('article')).toHaveStyle({ fontWeight: '700' });

	await choose('Typography', 'Reset Appearance');
	await stored('typography').not.toHaveProperty('fontStyle');
	await choose('Typography', 'Reset all');
	// The reset clears the typography only; the text colour given to `open` stays.
	expect(record().styles).toEqual({ color: { text: 'red' } });
});

it('sets colours, which links follow until they have their own, and a duotone', async () => {
	const ink = { color: { text: '#1d2327' } };
	await open({ elements: { link: ink } });
	await press(button('Color Text styles'));
	// The user's styles hold no text colour here, so Ink is inherited and there is nothing to
	// clear.
	await expect.element(option('Ink')).toHaveAttribute('aria-selected', 'true');
	await expect.element(button('Clear')).not.toBeInTheDocument();
	await press(option('Sea'));
	const sea = { color: { text: 'var:preset|color|sea' } };
	// The link had the same colour as the text, so it moves along with it to Sea.
	await stored('elements').toEqual({ link: sea });
	await close();
	await expect.element(button('Color Text styles')).toHaveFocus();

	await button('Color Link styles').click();
	await option('Sand').click();
	await byRole('tab')('Hover').click();
	await option('Sea').click();
	await close();
	// By now the link has a colour of its own, Sand, so resetting the text no longer affects it.
	await choose('Elements', 'Reset Text');
	await stored('color').toBeUndefined();
	await stored('elements').toEqual({
		link: { color: { text: 'var:preset|color|sand' }, ':hover': sea },
	});

	await choose('Elements', 'H2');
	await press(button('Color H2 styles'));
	// The arrow moves from the tab "Text" to "Background", and the next one from there to
	// "Gradient".
	await press(byRole('tab')('Text'), '{ArrowRight}');
	await press(option('Foam'));
	await press(byRole('tab')('Background'), '{ArrowRight}');
	await press(option('Dawn'));
	await close();
	// Choosing the gradient Dawn removes the plain background Foam that was picked before it.
	expect(record().styles.elements.h2).toEqual({ color: { gradient: 'var:preset|gradient|dawn' } });
	await press(button('Color H2 styles'));
	await expect.element(byRole('tab')('Gradient')).toHaveAttribute('aria-selected', 'true');
	await close();

	await press(button('Duotone'));
	await press(option('Rust'));
	await stored('filter').toEqual({ duotone: 'var:preset|duotone|rust' });
	await option('Unset').click();
	// "Unset" is stored as a value of its own, not as the absence of a duotone.
	await stored('filter').toEqual({ duotone: 'unset' });
	await close();
});

it('sets a border, whose colour stays a preset through changes of its corners, and a shadow', async () => {
	await open({ border: { radius: '4px' } });
	await press(number('Border width'), '2');
	await press(button('Border color and style picker'));
	await press(option('Sea'));
	await radio('Dashed').click();
	await close();
	// One step of the slider turns 4px into 5px. The colour must remain a reference to the preset
	// and not become a plain colour.
	await press(slider('Border radius'), '{ArrowRight}');
	const line = { color: 'var:preset|color|sea', style: 'dashed', width: '2px' };
	await stored('border').toEqual({ ...line, radius: '5px' });

	await press(button('Unlink radii'));
	await press(number('Top right'), `${ALL}9`);
	await press(button('Link radii'));
	// The corners are now 5px and 9px, so the linked field has no single number to show.
	await expect.element(number('Border radius')).toHaveAttribute('placeholder', 'Mixed');
	const radius = { topLeft: '5px', topRight: '9px', bottomLeft: '5px', bottomRight: '5px' };

	// Setting one colour for all sides must keep their different widths.
	await press(button('Unlink sides'));
	await press(number('Top border'), `${ALL}7`);
	await expectNoBarriers();
	await press(button('Link sides'));
	await press(button('Border color and style picker'));
	await press(option('Ink'));
	await close();
	const ink = { ...line, color: 'var:preset|color|ink' };
	const top = { ...ink, width: '7px' };
	// The top keeps its 7px and the other sides their 2px, while all four take the new colour.
	await stored('border').toEqual({ top, right: ink, bottom: ink, left: ink, radius });
	await choose('Border & Shadow', 'Reset Border');
	await stored('border').toEqual({ radius });

	await press(button('Drop shadow'));
	await press(option('Unset'), '{ArrowRight}{Enter}');
	await stored('shadow').toBe('var:preset|shadow|soft');
	// The first click on "Unset" stores `none`, and a second click on the same option removes the
	// value altogether.
	await option('Unset').click();
	await stored('shadow').toBe('none');
	await option('Unset').click();
	await stored('shadow').toBeUndefined();
	await close();
});

it("sets room in the theme's sizes, and a height or a shape", async () => {
	await open({ spacing: { blockGap: '8px' }, layout: { selfStretch: 'fixed' } }, 4, {
		type: 'flex',
	});
	// A fixed size without a `flexSize` has no length to apply, so it becomes `fit` as soon as the
	// panel opens.
	await stored('layout').toEqual({ selfStretch: 'fit' });
	const size = (slug: number) => `var:preset|spacing|${slug}`;
	await press(slider('padding').first(), '{ArrowRight}');
	await press(slider('Block spacing').first(), '{End}');
	await slider('margin')
		.last()
		.click({ position: { x: 4, y: 12 } });
	// One step on the first slider sets top and bottom to 30. The other two sides are written
	// along with them, at 20.
	const padding = { top: size(30), bottom: size(30), left: size(20), right: size(20) };
	await stored('spacing').toEqual({
		padding,
		margin: { left: '0', right: '0' },
		blockGap: { top: size(40), left: size(10) },
	});

	await press(button('Margin options'));
	await expectNoBarriers();
	await press(byRole('menuitemradio')('Top'));
	await press(button('Set custom size', group('Margin Top')));
	// Margins may be negative, unlike the padding in the grid test below, where -5 ends as 0px.
	await press(number('Top margin'), '-12');
	await stored('spacing').toMatchObject({ margin: { top: '-12px', left: '0' } });
	await userEvent.dragAndDrop(number('Top margin'), number('Minimum height'));
	await stored('spacing').toMatchObject({ margin: { top: '0px' } });

	await press(radio('Fit'), '{ArrowLeft}');
	await press(number('Width'), '90');
	await stored('layout').toEqual({ selfStretch: 'fixed', flexSize: '90px' });
	await radio('Fill').click();
	// Leaving the fixed width also clears its 90px.
	await stored('layout').toEqual({ selfStretch: 'fill', flexSize: null });

	await list('Aspect ratio').selectOptions('Wide');
	await stored('dimensions').toEqual({ aspectRatio: '16/9' });
	await press(number('Minimum height'), '20');
	await list('Select unit', group('Minimum height')).selectOptions('em');
	// The minimum height replaces the aspect ratio. Changing the unit converts the number: 20px at
	// 16px per em is 1.25em.
	await stored('dimensions').toEqual({ minHeight: '1.25em' });
	await press(number('Content'), '500');
	await stored('layout').toMatchObject({ contentSize: '500px' });
	await expectNoBarriers();
	await choose('Dimensions', 'Reset all');
	expect(record().styles).toEqual({});
});

it('lists many sizes in their order, with a length of its own at the end', async () => {
	await open({ spacing: { margin: { top: '3px' } } }, 10);
	await press(button('Use size preset'));
	// With ten sizes the choice is a list, where the test with four sizes used sliders.
	await press(button(/Top margin/));
	await expect.element(option('Custom (3px)')).toHaveAttribute('aria-selected', 'true');
	const names = page.getByRole('listbox').getByRole('option').elements();
	// Steps must follow their number, so "Step 10" comes after "Step 9" and not after "Step 1".
	expect(names.map(({ textContent }) => textContent).join()).toMatch(
		/^Default,None,Step 1,Step 2,.*Step 9,Step 10,Custom/,
	);
	await expectNoBarriers();
	for (const [name, top] of [
		['Step 10', 'var:preset|spacing|100'],
		['None', '0'],
		['Default', undefined],
	] as const) {
		await press(option(name, page.getByRole('listbox')));
		// "Default" removes the value, and the whole `spacing` group may go with it, hence the
		// `?.`.
		await expect.poll(() => record().styles.spacing?.margin.top).toBe(top);
		await expect.element(page.getByRole('listbox')).not.toBeInTheDocument();
		await press(button(/Top margin/));
	}
});

it('sets room in lengths where the theme has no sizes, and a place in a grid', async () => {
	Object.assign(globalThis, { __experimentalEnableGridInteractivity: true });
	// Takes the global switch away again, so that later tests run without it.
	onTestFinished(
		() => void Reflect.deleteProperty(globalThis, '__experimentalEnableGridInteractivity'),
	);
	await open({}, 0, { type: 'grid', columnCount: 4 });
	await press(button('Unlink sides', group('Padding')));
	await press(number('Left side'), `${ALL}-5`);
	await press(button('Unlink sides', group('Block spacing')));
	await press(number('Left and right sides'), '6');
	await stored('spacing').toEqual({
		padding: { top: '16px', right: '16px', bottom: '16px', left: '0px' },
		blockGap: { left: '6px' },
	});
	await press(number('Column span'), '2');
	await choose('Dimensions', 'Grid placement');
	// A block that spans 2 of 4 columns can start no further than column 3, as 4 - 2 + 1 = 3. The
	// 9 typed next is therefore stored as 3.
	await expect.element(number('Column')).toHaveAttribute('max', '3');
	await press(number('Column'), '9');
	await stored('layout').toEqual({ columnSpan: 2, columnStart: 3 });
	await expectNoBarriers();
});

it('sets a background picture, also one that arrives late, and loses nothing when an upload fails', async () => {
	await open({});
	// The button's name changes with the picture, so the pattern covers both states.
	const toggle = button(/Background image:|No background image/);
	async function pick(name: string): Promise<void> {
		await press(toggle);
		await press(byRole('menuitem')(name));
		await expect.element(page.getByRole('menu')).not.toBeInTheDocument();
	}
	function drop(name: string): void {
		const dataTransfer = new DataTransfer();
		dataTransfer.items.add(new File(['<svg/>'], name, { type: 'image/svg+xml' }));
		toggle.element().dispatchEvent(new DragEvent('drop', { dataTransfer, bubbles: true }));
	}
	await pick('Remove');
	// "Remove" stores `none`, whereas "Reset" below leaves no value of the user's at all.
	await stored('background').toEqual({ backgroundImage: 'none' });
	await pick('Reset');
	await stored('background').toBeUndefined();
	await pick('Open Media Library');
	await press(button(/Pines/));
	const pines = { backgroundImage: { id: 3, title: 'Pines', source: 'file' } };
	await stored('background').toMatchObject({ ...pines, backgroundPosition: '50% 0' });

	// `refuse` returns the function that lifts the refusal again. Until then the upload fails, and
	// the picture chosen before must stay.
	const allow = site.refuse(/^POST \/vt\/v2\/media/);
	drop('refused.svg');
	await expect.element(page.getByText('You may not do that.').first()).toBeVisible();
	await stored('background').toMatchObject(pines);
	allow();

	// Keeps each upload unanswered until the test calls its function, which lets the answers come
	// in the opposite order.
	const answers: ((record: object) => void)[] = [];
	site.routes.unshift([
		/^POST \/vt\/v2\/media$/,
		() => new Promise((answer) => answers.push(answer)),
	]);
	drop('first.svg');
	drop('second.svg');
	await expect.poll(() => answers).toHaveLength(2);
	// These settings change while both uploads are still on their way, and the arriving picture
	// must not undo them.
	await press(radio('Contain'), ' ');
	await press(byRole('switch')('Repeat'), ' ');
	await press(number('Left'), `${ALL}25`);
	// The quote, the parentheses and the spaces would break an unquoted CSS `url()`.
	const url = "/it's (a) sea.svg";
	answers[1]!({ id: 21, source_url: url, media_type: 'image' });
	// The older upload answers last and must not replace the newer picture, so id 21 stays.
	answers[0]!({ id: 20, source_url: '/first.svg', media_type: 'image' });
	await stored('background').toEqual({
		backgroundImage: { id: 21, url, source: 'file' },
		backgroundSize: 'contain',
		backgroundRepeat: 'repeat',
		backgroundPosition: '25% 50%',
	});
	expect(toggle.element().querySelector<HTMLElement>('[style]')!.style.backgroundImage).toContain(
		url,
	);
	await expectNoBarriers();
	expect(record().styles.background.backgroundImage.id).toBe(21);
});

it('keeps broken CSS and says so once the field is left, and lets pictures expand', async () => {
	await open({});
	const field = byRole('textbox')('Additional CSS');
	const complaint = page.getByRole('main').getByText('There is an error with your CSS structure.');
	// Doubling the brace types a single one, because one brace alone begins the name of a key.
	await press(field, 'a {{');
	await stored('css').toBe('a {');
	// The CSS is broken already, but the field still has the focus, so nothing is said yet.
	// Pressing the switch next moves the focus away.
	expect(complaint.query()).toBeNull();
	await press(byRole('switch')('Expand on click'), ' ');
	await expect.element(complaint).toBeVisible();
	await expectNoBarriers();
	// Presses End and types the closing brace, which completes the rule and ends the complaint.
	await press(field, '{End}}');
	await expect.element(complaint).not.toBeInTheDocument();

	expect(record().settings).toEqual({ lightbox: { enabled: true } });
	await choose('Settings', 'Reset all');
	expect(record().settings).toEqual({});
});
