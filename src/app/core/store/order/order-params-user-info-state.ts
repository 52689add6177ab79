import type { Buyer, Cutlery } from '../../order-records/cart';
import { action, assign, defineState } from '../define-state';

export interface OrderParamsUserInfoState {
  buyer: Buyer;
  name: string;
  surname: string;
  middleName: string;
  phone: string;
  persons: number;
  cutlery: Cutlery;
}

export const OrderParamsUserInfoActions = {
  SetBuyer: action('[OrderParamsUserInfo] Set buyer', (buyer: Buyer) => ({ buyer })),
  SetName: action('[OrderParamsUserInfo] Set user name', (name: string) => ({ name })),
  SetSurname: action('[OrderParamsUserInfo] Set user surname', (surname: string) => ({ surname })),
  SetMiddleName: action('[OrderParamsUserInfo] Set user middle name', (middleName: string) => ({
    middleName,
  })),
  SetPhone: action('[OrderParamsUserInfo] Set user phone', (phone: string) => ({ phone })),
  SetPersons: action('[OrderParamsUserInfo] Set count of persons', (persons: number) => ({ persons })),
  SetCutlery: action('[OrderParamsUserInfo] Set cutlery', (cutlery: Cutlery) => ({ cutlery })),
};

export const OrderParamsUserInfoState = defineState<OrderParamsUserInfoState>(
  'OrderParamsUserInfoState',
  {
    buyer: { name: '', phone: '' },
    name: '',
    surname: '',
    middleName: '',
    phone: '',
    persons: 1,
    cutlery: { spoon: 0, fork: 0, knife: 0, sticks: 0 },
  },
  [assign(...Object.values(OrderParamsUserInfoActions))],
);
