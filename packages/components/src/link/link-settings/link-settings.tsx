import { external, link } from '@veltrane/icons';
import { Platform, StyleSheet } from 'react-native';

import { LinkCell } from '../../controls/choice-cells';
import { FooterMessageControl, ToggleControl } from '../../controls/form-controls';
import { PanelBody } from '../../sheet/panel';
import { PanelActions } from '../../sheet/panel-actions';
import { TextControl } from '../../controls/text-fields/text-control';
import { linkRel } from './link-rel-icon';
import type { LinkFormProps } from './types';
import { useLinkDraft } from './use-link-draft';

export interface LinkSettingsProps extends LinkFormProps {
	/** The address that the user last picked; absent if none was picked. */
	urlValue?: string;
	/** Opens the link picker. Without this function, the address is typed in its row. */
	onLinkCellPressed?: () => void;
}

/** The relation of a link that opens in a new tab, unless the link has another one. */
const NEW_TAB_REL = 'noreferrer noopener';

/** Android phones show the whole sheet first, and the keyboard only after a tap. */
const hasAutoFocus = Platform.OS === 'ios' || typeof document !== 'undefined';

const plainText = { autoCapitalize: 'none', autoCorrect: false } as const;

/** The rows in which a link is edited. */
export function LinkSettings(props: LinkSettingsProps) {
	const {
		url,
		linkTarget,
		setAttributes,
		options,
		withBottomSheet = false,
		actions,
		showIcon = false,
		onLinkCellPressed,
	} = props;
	const draft = useLinkDraft(props);
	const { urlText, labelText, relText, submit } = draft;

	const setOpensInNewTab = (opensInNewTab: boolean) =>
		setAttributes(
			opensInNewTab
				? { linkTarget: '_blank', rel: relText || NEW_TAB_REL }
				: { linkTarget: undefined, rel: relText === NEW_TAB_REL ? undefined : relText },
		);

	const fields = (
		<>
			{onLinkCellPressed ? (
				<LinkCell
					showIcon={showIcon}
					value={url}
					valueMask={options.url.valueMask}
					onPress={onLinkCellPressed}
				/>
			) : (
				<TextControl
					{...plainText}
					icon={showIcon ? link : null}
					label={options.url.label}
					placeholder={options.url.placeholder}
					value={urlText}
					onChange={draft.setURLText}
					onSubmit={submit}
					autoFocus={hasAutoFocus && options.url.autoFocus}
					keyboardType="url"
				/>
			)}
			{options.linkLabel && (
				<TextControl {...options.linkLabel} value={labelText} onChange={draft.setLabelText} />
			)}
			{urlText !== '' && options.openInNewTab && (
				<ToggleControl
					icon={showIcon ? external : null}
					label={options.openInNewTab.label}
					checked={linkTarget === '_blank'}
					onChange={setOpensInNewTab}
				/>
			)}
			{urlText !== '' && options.linkRel && (
				<TextControl
					{...plainText}
					{...options.linkRel}
					icon={showIcon ? linkRel : null}
					value={relText}
					onChange={draft.setRelText}
					onSubmit={submit}
					keyboardType="default"
				/>
			)}
		</>
	);
	if (!withBottomSheet) {
		return fields;
	}
	return (
		<>
			<PanelBody style={styles.panel}>{fields}</PanelBody>
			{options.footer && (
				<PanelBody style={styles.panel}>
					<FooterMessageControl {...options.footer} />
				</PanelBody>
			)}
			{actions && <PanelActions actions={actions} />}
		</>
	);
}

// The panel needs no padding, because the sheet around it has some.
const styles = StyleSheet.create({ panel: { paddingHorizontal: 0 } });
