// The plug-in's additions to an editor besides blocks.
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

/** Returns the registered additions for an editor that can show them. The phone can't. @public */
export const getZephraPlugins = (): EditorPlugin[] => [...plugins.values()];

/** Registers an addition to the editor. Returns false if the site doesn't offer the extension. @public */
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

/**
 * Returns a wrapper for the views of all blocks, which marks the blocks of one type as interactive warnings.
 * @public
 */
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
