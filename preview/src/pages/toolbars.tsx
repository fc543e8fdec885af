import { SlotFillProvider, Toolbar, ToolbarGroup } from '@veltrane/components';
import { createStyles, HAIRLINE } from '@veltrane/components/style';
import {
	alignCenter,
	alignLeft,
	alignRight,
	chevronDown,
	chevronUp,
	cog,
	formatBold,
	formatItalic,
	formatStrikethrough,
	heading,
	link,
	moreHorizontalMobile,
	plusCircleFilled,
} from '@veltrane/icons';
import { useState } from 'react';
import { ScrollView, View } from 'react-native';

const alignments = { Left: alignLeft, Center: alignCenter, Right: alignRight };
type Alignment = keyof typeof alignments;

/** A toolbar like the one below the post, with buttons, groups and a menu. */
export default function Toolbars() {
	const styles = useStyles();
	const [isBold, setIsBold] = useState(true);
	const [alignment, setAlignment] = useState<Alignment>('Left');
	return (
		<SlotFillProvider>
			<View style={styles.page}>
				<View style={styles.bar}>
					<ScrollView horizontal showsHorizontalScrollIndicator={false}>
						<Toolbar label="Block tools">
							<ToolbarGroup
								passedStyle={styles.first}
								controls={[{ title: 'Add block', icon: plusCircleFilled }]}
							/>
							<ToolbarGroup
								controls={[
									{ title: 'Move up', icon: chevronUp },
									{ title: 'Move down', icon: chevronDown, isDisabled: true },
								]}
							/>
							<ToolbarGroup controls={[{ title: 'Heading 2', icon: heading, subscript: '2' }]} />
							<ToolbarGroup
								isCollapsed
								title="Align text"
								icon={alignments[alignment]}
								controls={(Object.keys(alignments) as Alignment[]).map((title) => ({
									title,
									icon: alignments[title],
									isActive: title === alignment,
									onClick: () => setAlignment(title),
								}))}
							/>
							<ToolbarGroup
								controls={[
									[
										{
											title: 'Bold',
											icon: formatBold,
											isActive: isBold,
											onClick: () => setIsBold(!isBold),
										},
										{ title: 'Italic', icon: formatItalic },
										{ title: 'Strikethrough', icon: formatStrikethrough },
									],
									[{ title: 'Link', icon: link }],
								]}
							/>
							<ToolbarGroup
								controls={[
									{ title: 'Open settings', icon: cog },
									{ title: 'More', icon: moreHorizontalMobile },
								]}
							/>
						</Toolbar>
					</ScrollView>
				</View>
			</View>
		</SlotFillProvider>
	);
}

const useStyles = createStyles((colors) => ({
	page: { flexGrow: 1, justifyContent: 'flex-end', height: 400 },
	bar: {
		borderTopWidth: HAIRLINE,
		borderTopColor: colors.separator,
		backgroundColor: colors.surface,
	},
	first: { borderLeftWidth: 0 },
}));
