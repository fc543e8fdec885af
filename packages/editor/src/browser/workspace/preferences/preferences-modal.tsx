import { useViewportMatch } from '@veltrane/compose';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { store as interfaceStore } from '@veltrane/interface';
import { store as preferencesStore } from '@veltrane/preferences';
import type { ReactNode } from 'react';
import {
	PageAttributesCheck,
	PostExcerptCheck,
	PostFeaturedImageCheck,
	PostTypeSupportCheck,
} from '../basics/support-checks';
import { useEditor, useEditorActions } from '../basics/use-editor';
import { PostTaxonomies } from '../taxonomies/post-taxonomies';
import { BlockManager } from './block-manager';
import {
	EnablePanelOption,
	EnablePluginDocumentSettingPanelOption,
	EnablePublishSidebarOption,
	views,
} from './options';

const {
	PreferencesModal: Frame,
	PreferencesModalSection: Section,
	PreferencesModalTabs: Tabs,
} = views;

const Toggle = ({
	name,
	...props
}: {
	name: string;
	label: string;
	help: string;
	onToggle?: () => void;
}) => <views.PreferenceToggleControl scope="core" featureName={name} {...props} />;

function General() {
	const isLarge = useViewportMatch('medium');
	const hasTrail = useEditor(
		(editor, _site, select) =>
			editor.getEditorSettings().richEditingEnabled &&
			!select(preferencesStore).get('core', 'distractionFree'),
	);
	return (
		<>
			<Section title={__('Interface')}>
				<Toggle
					name="showListViewByDefault"
					label={__('Always open List View')}
					help={__('Opens the List View sidebar by default.')}
				/>
				{isLarge && hasTrail && (
					<Toggle
						name="showBlockBreadcrumbs"
						label={__('Show block breadcrumbs')}
						help={__('Display the block hierarchy trail at the bottom of the editor.')}
					/>
				)}
				<Toggle
					name="allowRightClickOverrides"
					label={__('Allow right-click contextual menus')}
					help={__(
						'Allows contextual List View menus via right-click, overriding browser defaults.',
					)}
				/>
			</Section>
			<Section
				title={__('Document settings')}
				description={__('Select what settings are shown in the document panel.')}
			>
				<EnablePluginDocumentSettingPanelOption.Slot />
				<PostTaxonomies
					taxonomyWrapper={(_selector, { labels, slug }) => (
						<EnablePanelOption label={labels.menu_name} panelName={`taxonomy-panel-${slug}`} />
					)}
				/>
				<PostFeaturedImageCheck>
					<EnablePanelOption label={__('Featured image')} panelName="featured-image" />
				</PostFeaturedImageCheck>
				<PostExcerptCheck>
					<EnablePanelOption label={__('Excerpt')} panelName="post-excerpt" />
				</PostExcerptCheck>
				<PostTypeSupportCheck supportKeys={['comments', 'trackbacks']}>
					<EnablePanelOption label={__('Discussion')} panelName="discussion-panel" />
				</PostTypeSupportCheck>
				<PageAttributesCheck>
					<EnablePanelOption label={__('Page attributes')} panelName="page-attributes" />
				</PageAttributesCheck>
			</Section>
			{isLarge && (
				<Section title={__('Publishing')}>
					<EnablePublishSidebarOption
						label={__('Enable pre-publish checks')}
						help={__('Review settings, such as visibility and tags.')}
					/>
				</Section>
			)}
		</>
	);
}

function Appearance({ children }: { children?: ReactNode }) {
	const { set } = useDispatch(preferencesStore);
	const { setIsInserterOpened, setIsListViewOpened } = useEditorActions();
	function clearAway(): void {
		set('core', 'fixedToolbar', true);
		setIsInserterOpened(false);
		setIsListViewOpened(false);
	}
	return (
		<Section
			title={__('Appearance')}
			description={__('Customize the editor interface to suit your needs.')}
		>
			<Toggle
				name="fixedToolbar"
				label={__('Top toolbar')}
				help={__('Access all block and document tools in a single place.')}
				onToggle={() => set('core', 'distractionFree', false)}
			/>
			<Toggle
				name="distractionFree"
				label={__('Distraction free')}
				help={__(
					'Reduce visual distractions by hiding the toolbar and other elements to focus on writing.',
				)}
				onToggle={clearAway}
			/>
			<Toggle
				name="focusMode"
				label={__('Spotlight mode')}
				help={__('Highlights the current block and fades other content.')}
			/>
			{children}
		</Section>
	);
}

const Accessibility = () => (
	<>
		<Section
			title={__('Navigation')}
			description={__('Optimize the editing experience for enhanced control.')}
		>
			<Toggle
				name="keepCaretInsideBlock"
				label={__('Contain text cursor inside block')}
				help={__(
					'Keeps the text cursor within the block boundaries, aiding users with screen readers by preventing unintentional cursor movement outside the block.',
				)}
			/>
		</Section>
		<Section title={__('Interface')}>
			<Toggle
				name="showIconLabels"
				label={__('Show button text labels')}
				help={__('Show text instead of icons on buttons across the interface.')}
			/>
		</Section>
	</>
);

const Blocks = () => (
	<>
		<Section title={__('Inserter')}>
			<Toggle
				name="mostUsedBlocks"
				label={__('Show most used blocks')}
				help={__('Adds a category with the most frequently used blocks in the inserter.')}
			/>
		</Section>
		<Section
			title={__('Manage block visibility')}
			description={__(
				"Disable blocks that you don't want to appear in the inserter. They can always be toggled back on later.",
			)}
		>
			<BlockManager />
		</Section>
	</>
);

/** The dialog of the editor's preferences, which is open while "editor/preferences" is the active modal. */
export function PreferencesModal({
	extraSections = {},
}: {
	extraSections?: { general?: ReactNode; appearance?: ReactNode };
}) {
	const { closeModal } = useDispatch(interfaceStore);
	return (
		useSelect((select) => select(interfaceStore).isModalActive('editor/preferences'), []) && (
			<Frame closeModal={() => closeModal()}>
				<Tabs
					sections={[
						{
							name: 'general',
							tabLabel: __('General'),
							content: (
								<>
									<General />
									{extraSections.general}
								</>
							),
						},
						{
							name: 'appearance',
							tabLabel: __('Appearance'),
							content: <Appearance>{extraSections.appearance}</Appearance>,
						},
						{ name: 'accessibility', tabLabel: __('Accessibility'), content: <Accessibility /> },
						{ name: 'blocks', tabLabel: __('Blocks'), content: <Blocks /> },
					]}
				/>
			</Frame>
		)
	);
}
