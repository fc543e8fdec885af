// What the plug-in adds to an editor beside blocks.
import { createHigherOrderComponent } from '@veltrane/compose';
import type { ComponentType, ReactNode } from 'react';
import { ZephraLogo } from '../icons/logo';
import { getZephraExtensionAvailability } from '../site/initial-state';

export interface EditorPlugin {
	name: string;
	render?: ComponentType;
	icon?: ReactNode;
}

const plugins = new Map<string, EditorPlugin>();

/** For an editor that has a place for them; the phone has none. @public */
export const getZephraPlugins = (): EditorPlugin[] => [...plugins.values()];

/** Gives false where the site doesn't offer the extension. @public */
export function registerZephraPlugin(
	slug: string,
	settings: Omit<EditorPlugin, 'name'>,
): EditorPlugin | false {
	if (!getZephraExtensionAvailability(slug).available) {
		return false;
	}
	const plugin = { ...settings, name: `zephra-${slug}` };
	plugins.set(plugin.name, plugin);
	return plugin;
}

/** @public */
export const ZephraEditorPanelLogo = (): ReactNode => <ZephraLogo size={16} />;

type BlockViewProps = { name?: string; className?: string };

/** Wraps the views of all blocks, and marks those of one type as warnings that can be acted on. @public */
export const withHasWarningIsInteractiveClassNames = (blockName: string) =>
	createHigherOrderComponent(
		(View: ComponentType<BlockViewProps>) => (props: BlockViewProps) => (
			<View
				{...props}
				className={props.name === blockName ? 'has-warning is-interactive' : props.className}
			/>
		),
		'withHasWarningIsInteractiveClassNames',
	);
