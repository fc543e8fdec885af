import { transformStyles } from '@veltrane/block-editor/browser';
import { store } from '@veltrane/block-editor/store';
import { SandBox, type SandBoxProps } from '@veltrane/components';
import { useColors } from '@veltrane/components/style';
import { useSelect } from '@veltrane/data/react';
import { type ReactNode, useMemo } from 'react';

const RESET = `html,body,:root{margin:0!important;padding:0!important;overflow:visible!important;min-height:auto!important}`;

/**
 * Shows markup with the theme's styles. The markup has a page of its own, so that its styles and scripts
 * can't affect the editor.
 */
export function ThemedPage(props: Pick<SandBoxProps, 'html' | 'title' | 'type'>): ReactNode {
	const { settingStyles, theme } = useSelect((select) => {
		const settings = select(store).getSettings();
		return {
			settingStyles: settings.styles,
			theme: settings.__experimentalGlobalStylesBaseStyles?.color,
		};
	}, []);
	const colors = useColors();
	const { background, text, accent } = { ...colors, ...theme };
	const styles = useMemo(
		() => [
			RESET,
			`body{background:${background};color:${text}}a{color:${accent}}`,
			...transformStyles((settingStyles ?? []).filter(({ css }) => css)).flatMap(
				(css) => css ?? [],
			),
		],
		[settingStyles, background, text, accent],
	);
	return <SandBox {...props} styles={styles} tabIndex={-1} />;
}
