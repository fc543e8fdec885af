import {
	type ParamListBase,
	type RouteProp,
	useNavigation,
	useRoute,
} from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import { registerBlockType, unregisterBlockType } from '@veltrane/blocks';
import { TextControl } from '@veltrane/components';
import { addAction, removeAction } from '@veltrane/hooks';
import { type MountedEditor, mountEditor } from '@veltrane/preview/testing/mount-editor';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { Text } from 'react-native';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { InspectorAdvancedControls, InspectorControls, blockSettingsScreens } from '../..';
import type { ImageLinkParams } from '.';

const PHOTO = 'test/photo';
const PLAIN = 'test/plain';
const link: ImageLinkParams = {
	inputValue: 'https://tessaro.example/own',
	linkDestination: 'custom',
	imageUrl: 'https://tessaro.example/photo.jpg',
};

/** Opens the screen for link destinations, and shows the address that the screen returns. */
function LinkControl() {
	const { navigate } = useNavigation<StackNavigationProp<ParamListBase>>();
	const { params } = useRoute<RouteProp<Record<string, { inputValue?: string }>>>();
	return (
		<>
			<TextControl
				label="Link"
				onPress={() => navigate(blockSettingsScreens.imageLinkDestinations, link)}
			/>
			<Text>{`Answer: ${JSON.stringify(params?.inputValue)}`}</Text>
		</>
	);
}

function PhotoEdit() {
	return (
		<>
			<Text>Photo</Text>
			<InspectorControls>
				<LinkControl />
			</InspectorControls>
			<InspectorControls group="settings">
				<Text>Second</Text>
			</InspectorControls>
			<InspectorControls group="border">
				<Text>Border</Text>
			</InspectorControls>
			<InspectorControls group="styles" __experimentalGroup="advanced">
				<Text>Relation</Text>
			</InspectorControls>
			<InspectorControls group={'unknown' as never}>
				<Text>Unknown</Text>
			</InspectorControls>
			<InspectorAdvancedControls />
		</>
	);
}

const notices: string[] = [];

beforeAll(() => {
	const register = (name: string, edit: () => unknown) =>
		registerBlockType(
			{
				name,
				title: name,
				apiVersion: 3,
				category: 'media',
				attributes: {},
				supports: { customClassName: false },
			},
			{ edit: edit as never, save: () => null },
		);
	register(PHOTO, PhotoEdit);
	register(PLAIN, () => <Text>Plain</Text>);
	addAction('deprecated', 'test', (feature: string) => notices.push(feature));
});

afterAll(() => {
	unregisterBlockType(PHOTO);
	unregisterBlockType(PLAIN);
	removeAction('deprecated', 'test');
});

const html = `<!-- vt:${PHOTO} /-->\n\n<!-- vt:${PLAIN} /-->`;
let host: MountedEditor['host'];

beforeEach(async () => {
	({ host } = await mountEditor({ html }));
});

const cog = () => page.getByLabelText('Open Settings');
const sheet = () => page.getByTestId('block-settings-modal');
const press = (text: string) => userEvent.click(sheet().getByText(text, { exact: true }));

test('a selected block shows its settings, those that few need apart', async () => {
	await tapAfter('Plain');
	expect(cog().elements()).toHaveLength(0);
	await tapAfter('Photo');
	expect(cog().elements()).toHaveLength(1);
	await userEvent.click(cog());
	await expect.element(sheet().getByText('Second')).toBeVisible();
	expect(sheet().element().textContent).toMatch(/Answer: undefinedSecondAdvancedRelation$/);
	expect(notices.filter((notice) => notice.includes('InspectorControlsFill'))).toHaveLength(1);
	await userEvent.keyboard('{Escape}');
	await expect.element(sheet()).not.toBeInTheDocument();
});

test('media is linked on a screen that answers with an address', async () => {
	await tapAfter('Photo');
	await userEvent.click(cog());
	await press('Link');
	await expect.element(sheet().getByText('None')).toBeVisible();
	expect(sheet().getByText('Attachment Page').query()).toBeNull();
	await press('Media File');
	await expect.element(sheet().getByText(`Answer: "${link.imageUrl}"`)).toBeVisible();
	await press('Link');
	await press('None');
	await expect.element(sheet().getByText('Answer: ""')).toBeVisible();
	await press('Link');
	await press('Custom URL');
	await expect.element(sheet().getByRole('textbox')).toHaveValue(link.inputValue);
});

test('the sheet goes with its block, and no other block opens it', async () => {
	await tapAfter('Photo');
	await userEvent.click(cog());
	await expect.element(sheet()).toBeVisible();
	host.emit('updateHtml', { html: `<!-- vt:${PLAIN} /-->` });
	await expect.element(sheet()).not.toBeInTheDocument();
	host.emit('updateHtml', { html });
	await tapAfter('Photo');
	await expect.element(cog()).toBeVisible();
	expect(sheet().query()).toBeNull();
});
