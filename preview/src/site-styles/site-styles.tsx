import {
	type BrowserApis,
	__unstableEditorStyles as EditorStyles,
	type Layout,
	type SettingsTree,
	type StyleTree,
	privateApis,
} from '@veltrane/block-editor/browser';
import { SlotFillProvider } from '@veltrane/components';
import { KitProvider, Panel, PanelBody } from '@veltrane/components/browser';
import { store as coreStore } from '@veltrane/core-data';
import { useSelect } from '@veltrane/data/react';
import { EditorProvider, GlobalStylesProvider } from '@veltrane/editor/browser';
import { useMemo } from 'react';
import { Notices } from '../workspace/notices';
import { unlock } from '../workspace/panels';
import './site-styles.css';

const Styles = unlock<BrowserApis>(privateApis);

const AS_STORED = { shouldDecodeEncode: false };

function Sample() {
	const [styles] = Styles.useGlobalStylesOutput();
	return (
		<div className="site-styles__sample">
			<EditorStyles styles={styles} scope=".editor-styles-wrapper" />
			<article className="editor-styles-wrapper">
				<h2>The last boat home</h2>
				<p>
					The harbour lights come on at six. <a href="#tides">See the tides</a> before you leave.
				</p>
			</article>
			<Notices />
		</div>
	);
}

function Panels({ parentLayout }: { parentLayout?: Layout }) {
	const [value, onChange] = Styles.useGlobalStyle('', undefined, 'user', AS_STORED);
	const [inheritedValue] = Styles.useGlobalStyle('', undefined, 'all', AS_STORED);
	const [settings] = Styles.useGlobalSetting() as [SettingsTree, unknown];
	const [ownSettings] = Styles.useGlobalSetting('', undefined, 'user') as [SettingsTree, unknown];
	const [, setLightbox] = Styles.useGlobalSetting('lightbox');
	const links = Styles.useGlobalStyleLinks();
	const panel = {
		value: value as StyleTree,
		inheritedValue: inheritedValue as StyleTree,
		onChange,
		settings: { ...settings, parentLayout },
	};
	return (
		<>
			<Panel>
				<Styles.TypographyPanel {...panel} />
				<Styles.ColorPanel {...panel} />
			</Panel>
			<Panel>
				<Styles.DimensionsPanel {...panel} includeLayoutControls />
			</Panel>
			<Panel>
				<Styles.BackgroundPanel {...panel} themeFileURIs={links?.['vt:theme-file']} />
				<Styles.BorderPanel {...panel} />
				<Styles.FiltersPanel {...panel} />
				<Styles.ImageSettingsPanel
					value={ownSettings}
					inheritedValue={settings}
					onChange={setLightbox}
				/>
				<PanelBody>
					<Styles.AdvancedPanel {...panel} />
				</PanelBody>
			</Panel>
		</>
	);
}

/** A minimal screen for the site's styles, with every panel next to a text that shows the result. */
export function SiteStyles({ parentLayout }: { parentLayout?: Layout }) {
	const { post, theme } = useSelect(
		(select) => ({
			post: select(coreStore).getEntityRecord('postType', 'post', 101),
			theme: select(coreStore).__experimentalGetCurrentThemeBaseGlobalStyles(),
		}),
		[],
	);
	const settings = useMemo(() => ({ __experimentalFeatures: theme?.settings }), [theme]);
	if (!post || !theme) return null;
	return (
		<KitProvider>
			<SlotFillProvider>
				<EditorProvider post={post} settings={settings}>
					<GlobalStylesProvider>
						<main className="site-styles">
							<Sample />
							<Panels parentLayout={parentLayout} />
						</main>
					</GlobalStylesProvider>
				</EditorProvider>
			</SlotFillProvider>
		</KitProvider>
	);
}
