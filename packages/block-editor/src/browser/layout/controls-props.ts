import type { Layout } from '../../styles/layout';

/** The layout support of a block type: the default layout, and what the user may change of it. */
export interface LayoutSupport {
	default?: Layout;
	allowEditing?: boolean;
	allowSwitching?: boolean;
	allowInheriting?: boolean;
	allowCustomContentAndWideSize?: boolean;
	allowJustification?: boolean;
	allowOrientation?: boolean;
	allowVerticalAlignment?: boolean;
	allowSizingOnChildren?: boolean;
}

/** The props that the controls of every layout type get. */
export interface LayoutControlsProps {
	layout: Layout;
	/** Called with the whole new layout. */
	onChange: (layout: Layout) => void;
	layoutBlockSupport: LayoutSupport;
	name: string;
	clientId: string;
}
