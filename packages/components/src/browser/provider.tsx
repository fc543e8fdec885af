import { usePreferredColorScheme } from '@veltrane/compose';
import { isRTL } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { I18nProvider } from 'react-aria-components';
import { kebabCase } from '../basics/strings';
import { SheetWindowProvider } from '../sheet/bottom-sheet/sheet-window';
import { colors } from '../style/colors';
import { radius, spacing } from '../style/metrics';
import { ButtonNameProvider } from '../toolbar/button/button';
import { DeskWindow } from './overlays/desk-window';
import { Page } from './overlays/hand-back';
import { Tooltip } from './overlays/tooltip';
import './kit.css';

const toVariables = (group: string, values: Readonly<Record<string, string | number>>) =>
	Object.entries(values)
		.map(([name, value]) => [kebabCase(name), typeof value === 'number' ? `${value}px` : value])
		.map(([name, value]) => `--kit-${group}${name}:${value};`)
		.join('');

const metrics = toVariables('space-', spacing) + toVariables('radius-', radius);

/**
 * Must surround all controls of a page. It defines the design values for style sheets (`--kit-accent`,
 * `--kit-space-small` …), and applies the conventions of `locale` to keys and dates.
 */
export function KitProvider({ locale, children }: { locale?: string; children?: ReactNode }) {
	const scheme = usePreferredColorScheme();
	return (
		<I18nProvider locale={locale ?? (isRTL() ? 'he' : 'en-US')}>
			<style>{`:root{color-scheme:${scheme};${toVariables('', colors[scheme])}${metrics}}`}</style>
			<SheetWindowProvider value={DeskWindow}>
				<ButtonNameProvider value={Tooltip}>
					<Page dir={isRTL() ? 'rtl' : undefined}>{children}</Page>
				</ButtonNameProvider>
			</SheetWindowProvider>
		</I18nProvider>
	);
}
