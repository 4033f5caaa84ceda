import { campaignStore } from '@renderer/store/stores';
import { keptWith } from '@shared/basics/keptWith';
import { defaultChoice, type ReadChoice, type ReadPlan } from '@shared/rulebooks/bookReads';

type Choices = Readonly<Record<string, ReadChoice>>;

/** What is wanted of each planned book, by its id, once the game master has changed something there. */
export const useChoices = campaignStore<Choices>(() => ({}));

const usual = keptWith(defaultChoice);

export const choiceOf = (all: Choices, plan: ReadPlan): ReadChoice => all[plan.id] ?? usual(plan);

export const setChoice = (choice: ReadChoice): void => useChoices.setState({ [choice.id]: choice });

export const forgetChoices = (): void => useChoices.setState({}, true);
