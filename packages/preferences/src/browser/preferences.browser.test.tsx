/*
 * Drives the menu item and the dialog in a real browser and checks them through roles,
 * announcements and the store. The views write to the registered store, not to a fresh registry,
 * so preferences set in one test are still there in the next. Each test therefore uses a
 * preference of its own or sets its starting value.
 */
import { setAnnouncer } from '@veltrane/a11y';
import { dispatch, select } from '@veltrane/data';
import { __dangerousOptInToUnstableAPIsOnlyForCoreModules, CONSENT } from '@veltrane/private-apis';
import type { ComponentType, ReactNode } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { store } from '..';
import { PreferenceToggleMenuItem, privateApis } from '.';

/**
 * The views were locked under the name of the preferences package; a different name opens them
 * just as well.
 */
const { unlock } = __dangerousOptInToUnstableAPIsOnlyForCoreModules(CONSENT, 'test');
/**
 * Loose props are enough here, as the unlocked views arrive without their own types.
 */
type View = ComponentType<Record<string, unknown>>;
const { PreferenceToggleControl, PreferencesModal, PreferencesModalTabs } = unlock<{
	PreferenceToggleControl: View;
	PreferencesModal: View;
	PreferencesModalTabs: View;
}>(privateApis);

let root: Root;
const show = (view: ReactNode) => root.render(view);

beforeEach(() => {
	root = createRoot(document.body.appendChild(document.createElement('div')));
});
// Unmounting empties the container, so the role queries of the next test can't match views left
// over from this one.
afterEach(() => root.unmount());

it('turns a preference on and off from a menu and says so', async () => {
	const announced: string[] = [];
	setAnnouncer((message) => announced.push(message));
	const item = { scope: 'core', name: 'focusMode', label: 'Spotlight' };
	// Both items show the same preference, but the second one only announces and leaves the store
	// alone.
	show(
		<>
			<PreferenceToggleMenuItem {...item} messageDeactivated="Off" />
			<PreferenceToggleMenuItem {...item} label="Only told" handleToggling={false} />
		</>,
	);
	const toggle = page.getByRole('menuitemcheckbox', { name: 'Spotlight' });
	await toggle.click();
	await expect.element(toggle).toHaveAttribute('aria-checked', 'true');
	// The preference is on at this click, so the item announces a deactivation although the value
	// stays as it is.
	await page.getByRole('menuitemcheckbox', { name: 'Only told' }).click();
	await expect.element(toggle).toHaveAttribute('aria-checked', 'true');
	await toggle.click();
	await expect.element(toggle).toHaveAttribute('aria-checked', 'false');
	expect(announced).toEqual([
		'Preference activated - Spotlight',
		'Preference deactivated - Only told',
		'Off',
	]);
});

it('shows sections as tabs in a wide window and one after another in a narrow one', async () => {
	// A known start matters, because the click further down has to turn the value to true.
	dispatch(store).set('core', 'fixedToolbar', false);
	const close = vi.fn();
	const toggle = <PreferenceToggleControl scope="core" featureName="fixedToolbar" label="Fixed" />;
	const sections = [
		{ name: 'general', tabLabel: 'General', content: 'Nothing here' },
		{ name: 'bar', tabLabel: 'Toolbar', content: toggle },
	];
	await page.viewport(1000, 700);
	show(
		<PreferencesModal closeModal={close}>
			<PreferencesModalTabs sections={sections} />
		</PreferencesModal>,
	);
	// The click puts the focus on the first tab, from which the arrow key then moves to the
	// toolbar's tab.
	await page.getByRole('tab', { name: 'General' }).click();
	await userEvent.keyboard('{ArrowDown}');
	await page.getByRole('switch', { name: 'Fixed' }).click();
	expect(select(store).get('core', 'fixedToolbar')).toBe(true);

	// Narrowing the window replaces the tabs with the list. The switch is mounted anew and must
	// take its state from the store.
	await page.viewport(390, 700);
	await page.getByRole('button', { name: 'Toolbar' }).click();
	await expect.element(page.getByRole('switch', { name: 'Fixed' })).toBeChecked();
	await page.getByRole('button', { name: 'Back' }).click();
	await expect.element(page.getByRole('button', { name: 'General' })).toBeVisible();
	// The tabs are mounted again and must return to the toolbar, which was selected before the
	// window became narrow.
	await page.viewport(1000, 700);
	await expect
		.element(page.getByRole('tab', { name: 'Toolbar' }))
		.toHaveAttribute('aria-selected', 'true');
	// The mock doesn't remove the dialog, so this counts requests to close and not the closing
	// itself.
	await userEvent.keyboard('{Escape}');
	expect(close).toHaveBeenCalledOnce();
});
