/*
 * Lays out toolbar content in a row under an accessible name. Without a name, it reports a
 * deprecation and draws a plain group instead, which has neither the toolbar role nor the context
 * for menus.
 */
import { deprecated } from '@veltrane/deprecated';
import type { Ref } from 'react';
import { StyleSheet, View } from 'react-native';

import { ContextSystemProvider } from '../composition/context';
import { ToolbarGroup } from './toolbar-group';
import type { ToolbarGroupProps } from './toolbar-group';

export interface ToolbarProps extends ToolbarGroupProps {
	/** The name of the toolbar for screen readers. */
	label?: string;
	variant?: string;
	ref?: Ref<View>;
}

/**
 * Kept outside the component, so that the context gets the same object at each render.
 */
const MENUS_IN_TOOLBARS = {
	DropdownMenu: { variant: 'toolbar' },
	Dropdown: { variant: 'toolbar' },
};

/** A row of toolbar groups and buttons. */
export function Toolbar({ label, variant, title: _title, children, ref, ...props }: ToolbarProps) {
	// An empty label counts as none. The title was taken out of `props` and reaches neither
	// branch.
	if (!label) {
		deprecated('Using Toolbar without label prop', {
			since: '5.6',
			alternative: 'ToolbarGroup component',
			link: 'packages/components/README.md',
		});
		return (
			<ToolbarGroup isCollapsed={false} {...props}>
				{children}
			</ToolbarGroup>
		);
	}
	return (
		<ContextSystemProvider value={variant ? undefined : MENUS_IN_TOOLBARS}>
			<View {...props} ref={ref} role="toolbar" aria-label={label} style={styles.toolbar}>
				{children}
			</View>
		</ContextSystemProvider>
	);
}

const styles = StyleSheet.create({ toolbar: { flexDirection: 'row' } });
