import { disarmCaption } from '@veltrane/blocks';
import { Picker, type PickerHandle, onceInBlocks } from '@veltrane/components';
import { useEvent } from '@veltrane/compose';
import { useRegistry, useSelect } from '@veltrane/data/react';
import {
	type MediaOption,
	type PickedMedia,
	getOtherMediaOptions,
	requestMediaPicker,
} from '@veltrane/host';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Platform } from 'react-native';
import { useBlockEditContext } from '../edit-context';
import { store } from '../store';
import { createMediaBlock, insertAfterSelected } from './media-blocks';
import { URL_SOURCE, getMediaOptionsItems } from './media-sources';
import { getPickerTitle } from './media-types';
import { MediaURLSheet } from './media-url-sheet';
import { stopUnlessHeld } from './uploads/ledger';
import { mediumOf } from './uploads/medium';
import { fileOf } from './uploads/phone-files';

interface MediaTrigger {
	/** Shows the sources. */
	open: () => void;
	/** The list of sources, which stays hidden until it is opened; it has to stand somewhere. */
	getMediaOptions: () => ReactNode;
	/** The host has been asked and has yet to answer, which can take a while after the user has chosen. */
	isWaiting: boolean;
}

/** Several media come as a list. */
export type MediaSelection =
	| { multiple?: false; onSelect?: (media: PickedMedia) => void }
	| { multiple: true; onSelect?: (media: PickedMedia[]) => void };

export type MediaUploadProps = MediaSelection & {
	allowedTypes?: readonly string[];
	/** Receives an address that was typed; without it none can be. */
	onSelectURL?: (url: string) => void;
	isReplacingMedia?: boolean;
	/** Shows the sources as soon as the view is there. */
	autoOpen?: boolean;
	__experimentalOnlyMediaLibrary?: boolean;
	render: (trigger: MediaTrigger) => ReactNode;
};

type Answer = PickedMedia | PickedMedia[] | null | undefined;

const NO_TYPES: readonly string[] = [];
/** On iOS a list can't rise before the menu that brought the block has gone. */
const AUTO_OPEN_DELAY = 200;

/** Lets the user choose where media come from, and has the host fetch them from there. */
export function MediaUpload(props: MediaUploadProps): ReactNode {
	const { allowedTypes = NO_TYPES, autoOpen = false, multiple = false, onSelectURL } = props;
	const isAudioUploadEnabled = useSelect(
		(select) => select(store).getSettings().capabilities?.isAudioBlockMediaUploadEnabled === true,
		[],
	);
	const registry = useRegistry();
	const { clientId, isSelected } = useBlockEditContext();
	const picker = useRef<PickerHandle>(null);
	const opening = useRef<ReturnType<typeof setTimeout>>(undefined);
	/** How many times something was asked for, and which of them was answered last. */
	const questions = useRef({ asked: 0, answered: 0 });
	const [hostOptions, setHostOptions] = useState<readonly MediaOption[]>([]);
	const [isTypingURL, setIsTypingURL] = useState(false);
	const [isWaiting, setIsWaiting] = useState(false);

	const present = () => picker.current?.presentPicker();
	const open = useEvent(() => {
		if (autoOpen && Platform.OS === 'ios') {
			opening.current = setTimeout(present, AUTO_OPEN_DELAY);
		} else {
			present();
		}
	});
	const askHost = useEvent(() => getOtherMediaOptions([...allowedTypes], setHostOptions));
	const openAtOnce = useEvent(() => autoOpen && open());
	useEffect(() => {
		askHost();
		openAtOnce();
		return () => clearTimeout(opening.current);
	}, [askHost, openAtOnce]);

	// Some hosts never say that somebody backed out of their picker. Who goes on elsewhere waits no more.
	useEffect(() => {
		if (!isSelected) setIsWaiting(false);
	}, [isSelected]);

	const sources = getMediaOptionsItems({
		allowedTypes,
		hostOptions,
		takesURL: Boolean(onSelectURL),
		onlyMediaLibrary: props.__experimentalOnlyMediaLibrary,
		isAudioUploadEnabled,
	});
	// The host may answer long after the view was drawn, and the block has to be asked as it is then.
	const receive = useEvent((question: number, media: Answer) => {
		setIsWaiting(false);
		// Some hosts answer with a list, however many were asked for.
		const picked = [media ?? []].flat().map(disarmCaption);
		const [first] = picked;
		if (first && !multiple) {
			// A photo may take long to come, and something else have been chosen since.
			if (question < questions.current.answered) {
				const { file } = mediumOf(first);
				if (file) stopUnlessHeld(fileOf(file));
				return;
			}
			questions.current.answered = question;
		}
		if (clientId && !registry.select(store).getBlock(clientId)) {
			// It may have been cut, and stand elsewhere under another name: what was chosen gets blocks of its own.
			const blocks = picked.flatMap((each) => createMediaBlock(each) ?? []);
			if (first) insertAfterSelected(registry, blocks);
		} else if (first && props.multiple) {
			props.onSelect?.(picked);
		} else if (first && !props.multiple) {
			props.onSelect?.(first);
		}
	});
	const pickFrom = (value: string) => {
		const source = sources.find((candidate) => candidate.value === value)!;
		const question = ++questions.current.asked;
		if (source.id === URL_SOURCE) {
			setIsTypingURL(true);
			return;
		}
		const types = allowedTypes.filter((type) => source.types.includes(type));
		setIsWaiting(true);
		const answer = onceInBlocks((media: Answer) => receive(question, media));
		requestMediaPicker(source.id, types, multiple, answer);
	};

	return (
		<>
			{onSelectURL && (
				<MediaURLSheet
					isVisible={isTypingURL}
					onClose={(url) => {
						setIsTypingURL(false);
						if (url) {
							questions.current.answered = questions.current.asked;
							onSelectURL(url);
						}
					}}
				/>
			)}
			{props.render({
				open,
				isWaiting,
				getMediaOptions: () => (
					<Picker
						ref={picker}
						title={getPickerTitle(allowedTypes, {
							isReplacing: props.isReplacingMedia,
							isMultiple: multiple,
						})}
						hideCancelButton
						leftAlign
						options={sources}
						onChange={pickFrom}
						testID="media-options-picker"
					/>
				),
			})}
		</>
	);
}
