import { disarmCaption } from '@veltrane/blocks';
import { Picker, type PickerHandle, beforeHostScreen, onceInBlocks } from '@veltrane/components';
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
	/** Shows the list of media sources. */
	open: () => void;
	/**
	 * Returns the list of media sources. The caller has to render it, but it stays hidden until `open` is
	 * called.
	 */
	getMediaOptions: () => ReactNode;
	/**
	 * Whether the host has yet to return the requested media. This can take a while after the user has picked
	 * them.
	 */
	isWaiting: boolean;
}

/** With `multiple`, `onSelect` gets a list of media. */
export type MediaSelection =
	| { multiple?: false; onSelect?: (media: PickedMedia) => void }
	| { multiple: true; onSelect?: (media: PickedMedia[]) => void };

export type MediaUploadProps = MediaSelection & {
	allowedTypes?: readonly string[];
	/** Called with a URL that the user has typed. Without this function, the user can't enter a URL. */
	onSelectURL?: (url: string) => void;
	isReplacingMedia?: boolean;
	/** Whether the list of media sources opens as soon as the component is mounted. */
	autoOpen?: boolean;
	__experimentalOnlyMediaLibrary?: boolean;
	render: (trigger: MediaTrigger) => ReactNode;
};

type Answer = PickedMedia | PickedMedia[] | null | undefined;

const NO_TYPES: readonly string[] = [];
/**
 * The milliseconds that `autoOpen` waits on iOS: the list can only open after the menu from which the block
 * was inserted has closed.
 */
const AUTO_OPEN_DELAY = 200;

/** Lets the user choose a media source, and requests media from it through the host. */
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
	/** The number of requests made so far, and the number of the latest request that was answered. */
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

	// Some hosts don't report that the user has closed their picker. So the block stops waiting when it's no
	// longer selected.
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
	// The host may answer long after this render. `useEvent` makes the function use the latest props then.
	const receive = useEvent((question: number, media: Answer) => {
		setIsWaiting(false);
		// Some hosts return a list even if a single medium was requested.
		const picked = [media ?? []].flat().map(disarmCaption);
		const [first] = picked;
		if (first && !multiple) {
			// If the host returns a photo late and the user has chosen another medium since, the photo is
			// dropped.
			if (question < questions.current.answered) {
				const { file } = mediumOf(first);
				if (file) stopUnlessHeld(fileOf(file));
				return;
			}
			questions.current.answered = question;
		}
		if (clientId && !registry.select(store).getBlock(clientId)) {
			// The block was removed meanwhile, or was cut and pasted with another `clientId`. So the picked
			// media get blocks of their own.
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
		beforeHostScreen(() => requestMediaPicker(source.id, types, multiple, answer));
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
