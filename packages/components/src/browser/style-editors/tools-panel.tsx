import { speak } from '@veltrane/a11y';
import { useEvent } from '@veltrane/compose';
import { __, _x, sprintf } from '@veltrane/i18n';
import { check, moreVertical, plus, reset as resetIcon } from '@veltrane/icons';
import { clsx } from 'clsx';
import {
	type ReactNode,
	createContext,
	useContext,
	useLayoutEffect,
	useMemo,
	useState,
} from 'react';
import { Heading } from '../basics/text';
import { type BoxProps, View } from '../layout/box';
import { DropdownMenu, type DropdownMenuProps, MenuGroup, MenuItem } from '../overlays/menu';

/** Removes the values of one item from the object that contains the values of all items. */
export type ResetAllFilter = (values: never) => unknown;

interface Tool {
	label: string;
	hasValue: boolean;
	isShownByDefault: boolean;
	isShown: boolean;
	setIsAdded: (isAdded: boolean) => void;
	onSelect: () => void;
	onDeselect: () => void;
	resetAllFilter?: ResetAllFilter;
}

interface PanelState {
	panelId?: string | null;
	/** Adds a tool to the panel's menu, or updates it. */
	put: (tool: Tool) => void;
	remove: (label: string) => void;
}

const Panel = createContext<PanelState | undefined>(undefined);

export interface ToolsPanelProps<Filter extends ResetAllFilter = ResetAllFilter> {
	label: string;
	/** Called with the `resetAllFilter` of each item. */
	resetAll: (filters: Filter[]) => void;
	/** Items with another id belong to another block, and aren't shown. */
	panelId?: string | null;
	headingLevel?: number;
	dropdownMenuProps?: Partial<DropdownMenuProps>;
	className?: string;
	children?: ReactNode;
}

/** A panel of controls, with a menu that adds, resets and removes them. */
export function ToolsPanel<Filter extends ResetAllFilter>({
	label,
	resetAll,
	panelId,
	headingLevel,
	dropdownMenuProps,
	className,
	children,
}: ToolsPanelProps<Filter>) {
	const [byLabel, setByLabel] = useState<ReadonlyMap<string, Tool>>(new Map());
	const panel = useMemo<PanelState>(
		() => ({
			panelId,
			put: (tool) => setByLabel((tools) => new Map(tools).set(tool.label, tool)),
			remove: (name) => setByLabel((tools) => new Map([...tools].filter(([key]) => key !== name))),
		}),
		[panelId],
	);
	const tools = [...byLabel.values()];
	const canReset = tools.some((tool) => tool.hasValue || (tool.isShown && !tool.isShownByDefault));
	function reset(): void {
		resetAll(
			tools.flatMap(({ resetAllFilter }) => (resetAllFilter ? [resetAllFilter as Filter] : [])),
		);
		for (const tool of tools) tool.setIsAdded(false);
		speak(__('All options reset'));
	}
	return (
		<div className={clsx('components-tools-panel', className)}>
			<div className="components-tools-panel-header">
				<Heading level={headingLevel}>{label}</Heading>
				{tools.length > 0 && (
					<DropdownMenu
						label={
							/* translators: %s: the name of a panel, such as "Color". */ sprintf(
								_x('%s options', 'Button label to reveal tool panel options'),
								label,
							)
						}
						icon={tools.some(({ isShown }) => isShown) ? moreVertical : plus}
						toggleProps={{ size: 'small' }}
						{...dropdownMenuProps}
					>
						{() => (
							<>
								<MenuGroup label={label}>
									{tools.map((tool) => (
										<ToolMenuItem key={tool.label} {...tool} />
									))}
								</MenuGroup>
								<MenuGroup>
									<MenuItem aria-disabled={!canReset} onClick={reset}>
										{__('Reset all')}
									</MenuItem>
								</MenuGroup>
							</>
						)}
					</DropdownMenu>
				)}
			</div>
			<Panel value={panel}>{children}</Panel>
		</div>
	);
}

function ToolMenuItem({
	label,
	hasValue,
	isShown,
	isShownByDefault,
	setIsAdded,
	onSelect,
	onDeselect,
}: Tool) {
	if (isShownByDefault && hasValue) {
		return (
			<MenuItem
				label={/* translators: %s: the name of a control. */ sprintf(__('Reset %s'), label)}
				icon={resetIcon}
				onClick={onDeselect}
			>
				{label}
			</MenuItem>
		);
	}
	function toggle(): void {
		setIsAdded(!isShown);
		(isShown ? onDeselect : onSelect)();
	}
	return (
		<MenuItem
			role="menuitemcheckbox"
			isSelected={isShown}
			icon={isShown ? check : undefined}
			aria-disabled={isShownByDefault}
			onClick={toggle}
		>
			{label}
		</MenuItem>
	);
}

export interface ToolsPanelItemProps extends Omit<BoxProps, 'onSelect'> {
	label: string;
	hasValue: () => boolean;
	onSelect?: () => void;
	onDeselect?: () => void;
	isShownByDefault?: boolean;
	resetAllFilter?: ResetAllFilter;
	panelId?: string | null;
}

/** A control of a `ToolsPanel`. It is shown by default, while it has a value, or after the user has added it. */
export function ToolsPanelItem({
	label,
	hasValue: test,
	onSelect: select,
	onDeselect: deselect,
	isShownByDefault = false,
	resetAllFilter: filter,
	panelId,
	className,
	...props
}: ToolsPanelItemProps) {
	const context = useContext(Panel);
	const panel = context?.panelId == null || context.panelId === panelId ? context : undefined;
	const hasValue = test();
	const [isAdded, setIsAdded] = useState(hasValue);
	const [hadValue, setHadValue] = useState(hasValue);
	// If the user clears the value within the control, the control stays visible.
	if (hasValue !== hadValue) {
		setHadValue(hasValue);
		if (hasValue) setIsAdded(true);
	}
	const isShown = isShownByDefault || isAdded || hasValue;
	const onSelect = useEvent(() => select?.());
	const onDeselect = useEvent(() => deselect?.());
	const resetAllFilter = useEvent((values: never) => (filter ? filter(values) : values));
	useLayoutEffect(() => {
		panel?.put({
			label,
			hasValue,
			isShown,
			isShownByDefault,
			setIsAdded,
			onSelect,
			onDeselect,
			resetAllFilter,
		});
	}, [panel, label, hasValue, isShown, isShownByDefault, onSelect, onDeselect, resetAllFilter]);
	useLayoutEffect(() => () => panel?.remove(label), [panel, label]);
	return (
		(panel || !context) &&
		isShown && <View {...props} className={clsx('components-tools-panel-item', className)} />
	);
}
