import { isKeyboardReturning } from '@veltrane/components';
import { type MarquetSize, MarquetView } from '@veltrane/host/marquet';
import { isEmpty } from '@veltrane/rich-text';
import { Component, type ReactNode, useEffect } from 'react';
import { Platform, View } from 'react-native';
import { FormatEdit } from '../formats/format-edit';
import { getAppearance } from './appearance';
import { followValue, getNativeFormats } from './content';
import { Field } from './field';
import { ROOT_TAG } from './html';
import { OptionsToolbarButton } from './options-toolbar-button';
import { getTriggers } from './suggestions';
import type { FieldChildrenProps, Follower, NativeRichTextProps } from './types';

function Following({
	onKeyDown,
	reactsTo,
	hold,
}: Follower & { hold: (follower: Follower | undefined) => void }): ReactNode {
	useEffect(() => {
		hold({ onKeyDown, reactsTo });
		return () => hold(undefined);
	}, [onKeyDown, reactsTo, hold]);
	return null;
}

/** Renders one text, and passes the native view's events to its `Field`, which decides what they mean. */
export class RichText extends Component<NativeRichTextProps, MarquetSize> {
	override state = { width: 0, height: 0 };
	private readonly field = new Field(this, Platform.OS === 'ios');

	isEmpty(): boolean {
		return isEmpty(this.field.getRecord());
	}

	override componentDidMount(): void {
		this.field.mounted();
	}

	override componentDidUpdate(previous: NativeRichTextProps): void {
		this.field.updated(previous);
	}

	override componentWillUnmount(): void {
		this.field.unmounting();
	}

	private readonly attachView = (view: MarquetView | null) => {
		this.field.view = view;
		this.props.nativeEditorRef(view);
	};

	private readonly focused = () => {
		// The text had the keyboard before a sheet, in which the user has selected or added something else.
		if (this.props.selectionStart === undefined && isKeyboardReturning()) this.field.view?.blur();
		else this.field.focused();
	};

	private readonly resize = ({ width, height }: MarquetSize) => this.setState({ width, height });

	private readonly holdFollower = (follower: Follower | undefined) => {
		this.field.follower = follower;
	};

	private readonly EditableArea: FieldChildrenProps['editableTagName'] = (follower) => (
		<Following {...follower} hold={this.holdFollower} />
	);

	override render(): ReactNode {
		const { field } = this;
		const props = { ...this.props, ...this.props.typing?.read() };
		const { tagName = ROOT_TAG, reversed, start, disableEditingMenu = false } = props;
		const { __unstableIsSelected: isSelected = false, children, formatTypes } = props;
		const isIOS = Platform.OS === 'ios';
		const { frame, linkTextColor, ...appearance } = getAppearance({ ...props, isIOS }, this.state);
		const { fontSize, lineHeight } = appearance;
		// The link colour is sent to the view as a part of the text, so the view must take its text again if
		// this colour changes.
		const look = [tagName, reversed, start, fontSize, lineHeight, linkTextColor].join();
		const { record, text } = field.draw(props, look);
		const value = followValue(field.getRecord);
		return (
			<View style={frame}>
				{children?.({
					isSelected,
					value,
					onChange: field.changeValue,
					onFocus: () => {},
					editableTagName: this.EditableArea,
				})}
				<MarquetView
					ref={this.attachView}
					writer={field}
					text={{ ...text, linkTextColor, tag: tagName }}
					{...appearance}
					placeholder={props.placeholder}
					deleteEnter
					triggerKeyCodes={disableEditingMenu ? [] : getTriggers(props)}
					activeFormats={getNativeFormats(record, formatTypes)}
					blockType={{ tag: tagName }}
					maxImagesWidth={200}
					fontWeight={props.fontWeight}
					fontStyle={props.fontStyle}
					textAlign={props.textAlign}
					minWidth={props.minWidth}
					maxWidth={isIOS ? props.maxWidth : undefined}
					id={props.id}
					disableAutocorrection={props.disableAutocorrection}
					accessibilityLabel={props.accessibilityLabel}
					disableEditingMenu={disableEditingMenu}
					isMultiline={false}
					onChange={({ nativeEvent }) => field.hear(nativeEvent)}
					onSelectionChange={(from, to, _text, { nativeEvent }) =>
						field.hear(nativeEvent, { start: Math.min(from, to), end: Math.max(from, to) })
					}
					onFocus={this.focused}
					onBlur={field.blurred}
					onTap={field.tapped}
					onKeyDown={field.keyPressed}
					onPaste={field.pasted}
					onContentSizeChange={this.resize}
				/>
				{isSelected && (
					<FormatEdit
						formatTypes={formatTypes}
						value={value}
						onChange={field.changeValue}
						onFocus={() => {}}
						forwardedRef={field.view}
					/>
				)}
				{isSelected && !props.disableSuggestions && (
					<OptionsToolbarButton
						areMentionsSupported={props.areMentionsSupported}
						areXPostsSupported={props.areXPostsSupported}
						onSuggest={field.suggest}
					/>
				)}
			</View>
		);
	}
}
