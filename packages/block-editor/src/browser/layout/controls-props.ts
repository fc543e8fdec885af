import type { Layout } from '../../styles/layout';

/** What a block type lets somebody change of its layout. */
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

/** What the controls of every layout type get. */
export interface LayoutControlsProps {
	layout: Layout;
	/** Gets the whole layout. */
	onChange: (layout: Layout) => void;
	layoutBlockSupport: LayoutSupport;
	name: string;
	clientId: string;
}
